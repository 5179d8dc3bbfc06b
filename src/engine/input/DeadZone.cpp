/*
 * Rescales the length of a value and keeps its direction.
 */
#include "engine/input/DeadZone.h"

#include <algorithm>
#include <glm/geometric.hpp>

namespace engine {

glm::vec2 WithoutDeadZone(glm::vec2 value) {
    constexpr float rest = 0.125f;
    constexpr float end = 0.925f;
    float length = glm::length(value);
    if (length <= rest) return {0, 0};
    // A length of 0.525 gives (0.525 - 0.125) / 0.8 = 0.5.
    return value / length * std::min(1.0f, (length - rest) / (end - rest));
}

}  // namespace engine
