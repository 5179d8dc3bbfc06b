/*
 * Supplies the eight directions a character may walk in and splits a straight path into two
 * stretches along them. WalkSplitPoint finds the allowed angles on either side of the path with
 * DeltaAngle and crosses the lines through both ends with Line2. Of the two possible corners, one
 * that alone lies on the ground is taken; otherwise the angles decide.
 */
#include "adventure/walking/WalkAngles.h"

#include <cmath>
#include <limits>
#include <numbers>
#include <stdexcept>

#include "adventure/walking/Ground.h"

namespace quib {

static constexpr float pi = std::numbers::pi_v<float>;

const WalkAngles& GetWalkAngles(bool shallowTL) {
    static constexpr float steep = 0.611f, shallow = 0.471f;
    static constexpr auto make = [](float upRight, float upLeft) {
        // Opposite entries differ by pi, so each slope can be walked both ways.
        return WalkAngles{0, upRight, pi / 2, pi - upLeft, pi, upRight - pi, -pi / 2, -upLeft};
    };
    static constexpr WalkAngles shallowTopRight = make(shallow, steep), shallowTopLeft = make(steep, shallow);
    return shallowTL ? shallowTopLeft : shallowTopRight;
}

float DeltaAngle(float current, float target) {
    // The result lies above -pi and up to pi: from 3 to -3 it is about 0.28, not -6.
    const float delta = std::remainder(target - current, 2 * pi);
    return delta <= -pi ? delta + 2 * pi : delta;
}

Line2::Line2(glm::vec2 start, float angle)
    : start(start), end(start + glm::vec2(std::cos(angle), std::sin(angle))) {}

std::optional<glm::vec2> Line2::Intersect(const Line2& one, const Line2& two) {
    const glm::vec2 a = one.start - one.end, b = two.start - two.end;
    const float divisor = a.x * b.y - a.y * b.x;
    if (std::abs(divisor) < 8 * std::numeric_limits<float>::denorm_min()) return std::nullopt;
    const float first = one.start.x * one.end.y - one.start.y * one.end.x;
    const float second = two.start.x * two.end.y - two.start.y * two.end.x;
    return (first * b - a * second) / divisor;
}

glm::vec2 WalkSplitPoint(glm::vec2 start, glm::vec2 end, const WalkAngles& angles) {
    const float angle = std::atan2(end.y - start.y, end.x - start.x);
    // The allowed angles on either side of the straight path.
    float upper = 0, lower = 0;
    float toUpper = std::numeric_limits<float>::infinity(), toLower = -toUpper;
    for (float allowed : angles) {
        const float delta = DeltaAngle(angle, allowed);
        if (delta >= 0 && delta < toUpper) upper = allowed, toUpper = delta;
        if (delta < 0 && delta > toLower) lower = allowed, toLower = delta;
    }
    const auto upperFirst = Line2::Intersect({start, upper}, {end, lower});
    const auto lowerFirst = Line2::Intersect({start, lower}, {end, upper});
    if (!upperFirst && !lowerFirst) throw std::logic_error("Walk lines do not intersect");
    if (!upperFirst || !lowerFirst) return upperFirst ? *upperFirst : *lowerFirst;

    const bool isUpperFree = Ground::IsGround(*upperFirst);
    if (isUpperFree != Ground::IsGround(*lowerFirst)) return isUpperFree ? *upperFirst : *lowerFirst;
    const bool isNearerUpper = std::abs(toUpper) < std::abs(toLower);
    // Going up, the nearer angle comes last; going down, first. For a path at 0.32 between 0 and
    // 0.471 the upper is nearer, so the walk starts level along 0.
    return isNearerUpper == (angle < 0) ? *upperFirst : *lowerFirst;
}

}  // namespace quib
