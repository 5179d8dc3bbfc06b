/*
 * Calculates with angles in radians along the shorter way around the circle. DeltaAngleRad finds
 * the signed way, and interpolation, stepping and the average direction all build on it.
 */
#include "spare/math/Angles.h"

#include <algorithm>
#include <numbers>

#include "spare/math/Polar2.h"

namespace quib {

static constexpr float half = std::numbers::pi_v<float>;
static constexpr float full = 2 * half;

float DeltaAngleRad(float current, float target) {
    const float difference = target - current;
    // Removes whole turns, also from negative differences: from 3 to -3, the difference of -6
    // becomes about 0.28.
    const float turned = std::clamp(difference - std::floor(difference / full) * full, 0.0f, full);
    return turned > half ? turned - full : turned;
}

float LerpAngleRad(float from, float to, float time) {
    return from + std::clamp(time, 0.0f, 1.0f) * DeltaAngleRad(from, to);
}

float MoveTowardsAngleRad(float current, float target, float maxDelta) {
    const float delta = DeltaAngleRad(current, target);
    // Returns the target as it was given, since current + delta can be whole turns away from it.
    if (std::abs(delta) < maxDelta) return target;
    return current + std::clamp(delta, -maxDelta, maxDelta);
}

glm::vec2 AverageDirection(glm::vec2 one, glm::vec2 two) {
    return Polar2(1, LerpAngleRad(Polar2(one).angle, Polar2(two).angle, 0.5f));
}

glm::vec2 ClampAngle(glm::vec2 vector, const Range& degrees, bool twoSided) {
    // Vectors pointing left are mirrored, clamped and mirrored back: with a range of -30 to 30, a
    // direction of 135 degrees becomes 45, then 30, then 150.
    const float side = twoSided && vector.x < 0 ? -1 : 1;
    Polar2 polar(glm::vec2(side * vector.x, vector.y));
    polar.angle = degrees.Clamp(polar.angle * 57.29578f) * 0.017453292f;
    const glm::vec2 clamped = polar;
    return {side * clamped.x, clamped.y};
}

}  // namespace quib
