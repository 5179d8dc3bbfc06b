#pragma once

#include <cmath>
#include <glm/vec2.hpp>
#include <numbers>

#include "core/Engine.h"
#include "core/math/Range.h"

/// Functions for angles as plain numbers, in radians unless noted. Counter-clockwise, starting from the
/// right.
namespace quib {

constexpr float fullTurn = 2 * std::numbers::pi_v<float>;  // in radians

/// The shorter way from one angle to the other, in (-pi, pi].
float DeltaAngleRad(float current, float target);
float LerpAngleRad(float from, float to, float time);
/// Doesn't overshoot the target.
float MoveTowardsAngleRad(float current, float target, float maxDelta);

/// Convert to and from degrees that turn clockwise.
inline float Atan2ToEngineAngle(float radians) {
    return radians * -57.29578f;
}
inline float EngineAngleToAtan2(float degrees) {
    return degrees * -0.017453292f;
}
/// The angle as it appears on a plane tilted by `rotation`.
inline float CorrectPerspectiveAngle(float angle, float rotation) {
    return std::atan2(std::sin(angle) / std::abs(std::cos(rotation)), std::cos(angle));
}

/// The unit vector halfway between the two directions, on the shorter way.
glm::vec2 AverageDirection(glm::vec2 one, glm::vec2 two);
/// Rotates the vector into a range of degrees. With `twoSided`, the range is mirrored for vectors pointing
/// left.
glm::vec2 ClampAngle(glm::vec2 vector, const Range& degrees, bool twoSided = false);

}  // namespace quib
