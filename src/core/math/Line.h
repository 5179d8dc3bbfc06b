#pragma once

#include <cmath>
#include <glm/vec3.hpp>
#include <limits>

#include "core/Engine.h"

namespace quib {

/// A straight line with two ends (a segment), one (a ray) or none. Distances along it count from `point`.
struct Line {
    static constexpr float unbounded = std::numeric_limits<float>::quiet_NaN();
    static constexpr float infinity = std::numeric_limits<float>::infinity();

    glm::vec3 point{0};
    glm::vec3 direction{0};  // of length 1, or 0 if the line has no length
    float length = 0;        // if negative, it runs the other way

    static Line Segment(glm::vec3 start, glm::vec3 end);
    static Line Ray(glm::vec3 origin, glm::vec3 direction) { return {origin, direction, infinity}; }
    /// Through both points, with this length.
    static Line FromPoints(glm::vec3 a, glm::vec3 b, float length = unbounded);

    bool IsUnbounded() const { return std::isnan(length); }
    bool IsRay() const { return std::isinf(length); }
    bool IsSegment() const { return std::isfinite(length); }
    /// Throws unless it is a segment.
    glm::vec3 End() const;

    bool IsInBounds(float distance) const;
    float BoundsClamp(float distance) const;
    glm::vec3 PointAt(float distance) const { return point + direction * BoundsClamp(distance); }
    glm::vec3 ClosestPointTo(glm::vec3 other) const;
    float DistanceTo(glm::vec3 other) const;
    /// From the closest point of one line to that of the other. NaN for parallel lines.
    static Line ShortestConnection(const Line& one, const Line& two);
};

}  // namespace quib
