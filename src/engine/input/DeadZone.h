#pragma once

#include <glm/vec2.hpp>

namespace engine {

/// Sticks and triggers are never quite at rest, and rarely reach their ends. This takes away what lies below
/// and above, evenly in all directions, so that one at rest says 0 and one pushed all the way 1.
glm::vec2 WithoutDeadZone(glm::vec2 value);

}  // namespace engine
