#pragma once

#include <glm/vec2.hpp>
#include <optional>

#include "core/Engine.h"

namespace engine {
class Collider;
}

namespace quib {

/// One step of a character moved by a stick. Slides along the edge of the floor instead of leaving it.
struct StickStep {
    /// How far off the floor a character can be and still get back.
    static constexpr float MaxGroundReturnDistance = 2;

    /// Null if the way is blocked. `direction` must be of length 1 or 0.
    static std::optional<StickStep> Find(glm::vec2 from, glm::vec2 direction, float length);

    glm::vec2 place;
    Collider* floor;
};

}  // namespace quib
