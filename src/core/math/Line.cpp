/*
 * Measures distances and closest points on lines whose length decides how far they reach. Points
 * are found by projecting onto the direction, which gives a distance along the line, and PointAt
 * then clamps that distance to the bounds. ShortestConnection builds on both steps.
 */
#include "core/math/Line.h"

#include <glm/geometric.hpp>
#include <stdexcept>

#include "core/math/Vectors.h"

namespace quib {

Line Line::Segment(glm::vec3 start, glm::vec3 end) {
    return {start, Normalized(end - start), glm::distance(start, end)};
}

Line Line::FromPoints(glm::vec3 a, glm::vec3 b, float length) {
    return {a, Normalized(b - a), length};
}

glm::vec3 Line::End() const {
    if (!IsSegment()) throw std::logic_error("Cannot get end, line is not a segment.");
    return point + direction * length;
}

bool Line::IsInBounds(float distance) const {
    if (IsUnbounded()) return true;
    // The sign must match, because a negative length runs backwards: with length -3, a distance of
    // -2 is within bounds and 2 is not.
    return (distance < 0) == (length < 0) && std::abs(distance) <= std::abs(length);
}

float Line::BoundsClamp(float distance) const {
    if (IsInBounds(distance)) return distance;
    // With length 5, a distance of 7 becomes 5 and -2 becomes 0. A ray can only be left behind its
    // origin, so it gets 0.
    return IsSegment() && (distance < 0) == (length < 0) ? length : 0;
}

glm::vec3 Line::ClosestPointTo(glm::vec3 other) const {
    // The dot product is a distance only because the direction has length 1.
    return PointAt(glm::dot(other - point, direction));
}

float Line::DistanceTo(glm::vec3 other) const {
    return glm::distance(other, ClosestPointTo(other));
}

Line Line::ShortestConnection(const Line& one, const Line& two) {
    // Where they come closest if both are unbounded.
    const glm::vec3 normal = glm::cross(one.direction, two.direction);
    // Each of these is perpendicular to its own line, so projecting onto it cancels any movement
    // along that line and leaves one unknown.
    const glm::vec3 acrossOne = glm::cross(one.direction, normal);
    const glm::vec3 acrossTwo = glm::cross(two.direction, normal);
    const float onOne = glm::dot(two.point - one.point, acrossTwo) / glm::dot(one.direction, acrossTwo);
    const float onTwo = glm::dot(one.point - two.point, acrossOne) / glm::dot(two.direction, acrossOne);

    const glm::vec3 endOne = one.PointAt(onOne);
    const glm::vec3 endTwo = two.PointAt(onTwo);
    const bool isInOne = one.IsInBounds(onOne);
    const bool isInTwo = two.IsInBounds(onTwo);
    if (isInOne && isInTwo) return Segment(endOne, endTwo);
    // An end outside its line was clamped by PointAt, so the other end has to be found again from
    // there.
    const Line fromOne = Segment(endOne, two.ClosestPointTo(endOne));
    if (isInTwo) return fromOne;
    const Line fromTwo = Segment(one.ClosestPointTo(endTwo), endTwo);
    // If both were clamped, either end may be the right one to start from, and the shorter
    // connection wins.
    return !isInOne && fromOne.length < fromTwo.length ? fromOne : fromTwo;
}

}  // namespace quib
