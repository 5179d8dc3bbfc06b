#pragma once

#include <cmath>
#include <glm/vec3.hpp>
#include <limits>

#include "core/Engine.h"

namespace quib {

/// A straight line: from one point to another, or without an end, or without any. Distances along it count
/// from `point`.
struct Line {
    static constexpr float unbounded = std::numeric_limits<float>::quiet_NaN();
    static constexpr float infinity = std::numeric_limits<float>::infinity();

    glm::vec3 point{0};
    glm::vec3 direction{0};  // of length 1, or 0 if the line has no length
    float length = 0;        // below 0 it runs the other way

    static Line Segment(glm::vec3 start, glm::vec3 end);
    static Line Ray(glm::vec3 origin, glm::vec3 direction) { return {origin, direction, infinity}; }
    /// Through both, and of this length.
    static Line FromPoints(glm::vec3 a, glm::vec3 b, float length = unbounded);

    bool IsUnbounded() const { return std::isnan(length); }
    bool IsRay() const { return std::isinf(length); }
    bool IsSegment() const { return std::isfinite(length); }
    /// Throws if it has none.
    glm::vec3 End() const;

    bool IsInBounds(float distance) const;
    float BoundsClamp(float distance) const;
    glm::vec3 PointAt(float distance) const { return point + direction * BoundsClamp(distance); }
    glm::vec3 ClosestPointTo(glm::vec3 other) const;
    float DistanceTo(glm::vec3 other) const;
    /// From a point of one to a point of the other. Parallel lines have none: its numbers are NaN.
    static Line ShortestConnection(const Line& one, const Line& two);
};

}  // namespace quib
