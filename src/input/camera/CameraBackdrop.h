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

/// Keeps the picture of the SpriteRenderer beside it behind the world, scaled to cover the screen at any
/// shape and zoom. Lags slightly behind the camera's movement, as a parallax effect.
class CameraBackdrop : public Component {
public:
    static constexpr int order = 1000;  // after everything that moves the camera

protected:
    void OnLateFrame() override;

private:
    void Cover(const Camera& camera);

    glm::vec2 seen{12.8f, 7.2f};  // the part of the picture to show, if the screen's shape allows it
    float follow = 0.02f;         // as a fraction of the camera's movement
    float distance = 50;          // from the camera

    std::optional<glm::vec3> start;  // the camera's position when the backdrop was first drawn

    BOOST_DESCRIBE_CLASS(CameraBackdrop, (Component), (), (), (seen, follow, distance))
};

}  // namespace quib
