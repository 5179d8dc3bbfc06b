#pragma once

#include <glm/vec3.hpp>

#include "engine/objects/Component.h"
#include "input/camera/CameraAspectRatioRange.h"

namespace engine {
class Camera;
}

namespace quib {

/// The position of the game's camera while this scene is active. Moving the rig's object moves the camera;
/// the component that does so is attached beside the rig.
class CameraRig : public Component {
public:
    static constexpr int order = -40;  // before the components beside it, which need the camera

    /// Null if the scene runs without the game's camera.
    Camera* Cam() const;

    glm::vec3 cameraSortAxis{0};              // see Camera::sortAxis
    Ref<CameraAspectRatioRange> aspectLimit;  // null: the usual range

protected:
    void OnEnabled() override;

private:
    BOOST_DESCRIBE_CLASS(CameraRig, (Component), (cameraSortAxis, aspectLimit), (), ())
};

}  // namespace quib
