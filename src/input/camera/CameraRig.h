#pragma once

#include <glm/vec3.hpp>

#include "engine/objects/Component.h"
#include "input/camera/CameraAspectRatioRange.h"

namespace engine {
class Camera;
}

namespace quib {

/// Where the camera of the game is while this scene runs. What moves the rig's object moves the camera; the
/// component that does it stands beside the rig.
class CameraRig : public Component {
public:
    static constexpr int order = -40;  // what stands beside it needs the camera

    /// None if a scene is tried out without the game's camera.
    Camera* Cam() const;

    glm::vec3 cameraSortAxis{0};              // as Camera::sortAxis
    Ref<CameraAspectRatioRange> aspectLimit;  // none: as in most of the game

protected:
    void OnEnabled() override;

private:
    BOOST_DESCRIBE_CLASS(CameraRig, (Component), (cameraSortAxis, aspectLimit), (), ())
};

}  // namespace quib
