#pragma once

#include <glm/vec2.hpp>
#include <optional>

#include "core/Engine.h"

namespace engine {
class Collider;
}

namespace quib {

/// A step of a character led by a stick. Where it would leave the floor it slides along the edge.
struct StickStep {
    /// How far off the floor a character can stand and still find it.
    static constexpr float MaxGroundReturnDistance = 2;

    /// None if there is no way on. The direction is of length 1, or 0.
    static std::optional<StickStep> Find(glm::vec2 from, glm::vec2 direction, float length);

    glm::vec2 place;
    Collider* floor;
};

}  // namespace quib
