#pragma once

#include <array>
#include <glm/vec2.hpp>
#include <optional>

#include "core/Engine.h"

/// In a room that is seen at a slant, people walk along its walls and not across the picture: to the sides,
/// up and down, and along two diagonals. So each way is bent once.
namespace quib {

/// In radians, as in FaceDirection.h.
using WalkAngles = std::array<float, 8>;

/// The angles of rooms whose diagonal to the upper left is the shallow one, or the steep one.
const WalkAngles& GetWalkAngles(bool shallowTL);

/// The shorter way round from one angle to another: above -pi, up to pi.
float DeltaAngle(float current, float target);

/// A line without ends through two points.
struct Line2 {
    Line2(glm::vec2 start, glm::vec2 end) : start(start), end(end) {}
    Line2(glm::vec2 start, float angle);

    /// None if they are parallel.
    static std::optional<glm::vec2> Intersect(const Line2& one, const Line2& two);

    glm::vec2 start;
    glm::vec2 end;
};

/// The corner of a way of two pieces along these angles. Of the two that there are it takes the one on the
/// floor. Throws if the angles don't allow any.
glm::vec2 WalkSplitPoint(glm::vec2 start, glm::vec2 end, const WalkAngles& angles);

}  // namespace quib
