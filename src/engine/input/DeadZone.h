#pragma once

#include <glm/vec2.hpp>

namespace engine {

/// Sticks and triggers are never quite at rest, and rarely reach their limits. This cuts off both ends,
/// evenly in all directions, so that a control at rest gives 0 and one pushed all the way gives 1.
glm::vec2 WithoutDeadZone(glm::vec2 value);

}  // namespace engine
