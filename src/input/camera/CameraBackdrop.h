#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <optional>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace engine {
class Camera;
}

namespace quib {

/// The picture of the SpriteRenderer beside it lies behind the world and covers the screen, whatever its
/// shape and however near the camera is. When the camera moves, it stays behind a little.
class CameraBackdrop : public Component {
public:
    static constexpr int order = 1000;  // after everything that moves the camera

protected:
    void OnLateFrame() override;

private:
    void Cover(const Camera& camera);

    glm::vec2 seen{12.8f, 7.2f};  // the part of the picture that a screen of this shape shows
    float follow = 0.02f;         // how far it moves, in parts of the camera's way
    float distance = 50;          // from the camera

    std::optional<glm::vec3> start;  // where the camera was when it was first seen

    BOOST_DESCRIBE_CLASS(CameraBackdrop, (Component), (), (), (seen, follow, distance))
};

}  // namespace quib
