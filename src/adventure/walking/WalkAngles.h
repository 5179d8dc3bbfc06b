#pragma once

#include <array>
#include <glm/vec2.hpp>
#include <optional>

#include "core/Engine.h"

/// In a room seen at a slant, people walk along its walls and not straight across the picture: sideways, up
/// and down, and along two diagonals. So each straight path is bent once.
namespace quib {

/// In radians, as in FaceDirection.h.
using WalkAngles = std::array<float, 8>;

/// For rooms in which the diagonal to the upper left is the shallow one, or the steep one.
const WalkAngles& GetWalkAngles(bool shallowTL);

/// The shorter way round from one angle to another, in (-pi, pi].
float DeltaAngle(float current, float target);

/// An infinite line through two points.
struct Line2 {
    Line2(glm::vec2 start, glm::vec2 end) : start(start), end(end) {}
    Line2(glm::vec2 start, float angle);

    /// Null if they are parallel.
    static std::optional<glm::vec2> Intersect(const Line2& one, const Line2& two);

    glm::vec2 start;
    glm::vec2 end;
};

/// The corner of a two-part path along these angles. Of the two possible corners it prefers the one on the
/// floor. Throws if the angles allow none.
glm::vec2 WalkSplitPoint(glm::vec2 start, glm::vec2 end, const WalkAngles& angles);

}  // namespace quib
