#pragma once

#include <cmath>
#include <glm/vec2.hpp>

#include "core/Engine.h"
#include "core/math/Range.h"

/// Angles as plain numbers, in radians unless said otherwise. They turn counter-clockwise from the right.
namespace quib {

/// The shorter way from one to the other; half a turn is above 0.
float DeltaAngleRad(float current, float target);
float LerpAngleRad(float from, float to, float time);
/// Not beyond the target.
float MoveTowardsAngleRad(float current, float target, float maxDelta);

/// To the degrees of something that turns clockwise, and back.
inline float Atan2ToEngineAngle(float radians) {
    return radians * -57.29578f;
}
inline float EngineAngleToAtan2(float degrees) {
    return degrees * -0.017453292f;
}
/// The angle as seen on a plane that is tilted by the rotation.
inline float CorrectPerspectiveAngle(float angle, float rotation) {
    return std::atan2(std::sin(angle) / std::abs(std::cos(rotation)), std::cos(angle));
}

/// The direction between the two, on the shorter way; of length 1.
glm::vec2 AverageDirection(glm::vec2 one, glm::vec2 two);
/// Turned back into a range of degrees. With two sides the left one has the same, as in a mirror.
glm::vec2 ClampAngle(glm::vec2 vector, const Range& degrees, bool twoSided = false);

}  // namespace quib
