#pragma once

#include <array>
#include <cstdlib>
#include <glm/vec2.hpp>
#include <span>

#include "core/collections/PooledList.h"

namespace quib {
class Cell;
class CellElement;
class MovingElement;
}  // namespace quib

/// Distances and directions. A direction is one step along an axis: right {1, 0}, up {0, 1} and their
/// opposites. Others throw.
namespace quib::GridTraversal {

constexpr glm::ivec2 Right{1, 0}, Up{0, 1}, Left{-1, 0}, Down{0, -1}, NoDirection{0, 0};

constexpr std::array CardinalDirections{Left, Right, Down, Up};
/// Clockwise.
constexpr std::array<glm::ivec2, 8> CardinalAndOrdinalDirections{
    {{-1, 0}, {-1, 1}, {0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}}};

void ExpectDirection(glm::ivec2 direction);

/// In steps.
inline int ManhattanDistance(glm::ivec2 start, glm::ivec2 end) {
    return std::abs(end.x - start.x) + std::abs(end.y - start.y);
}
/// In a chess king's moves.
int OffsetDistance(glm::ivec2 start, glm::ivec2 end);
/// Along a row or column. -1 if they share neither.
int AxisDistance(glm::ivec2 start, glm::ivec2 end);

// Between the nearest of their cells. Elements must be on the grid.
int ManhattanDistance(const CellElement& element, glm::ivec2 end);
int ManhattanDistance(const CellElement& start, const CellElement& end);
/// INT_MAX if they share neither a row nor a column.
int AxisDistance(const CellElement& element, glm::ivec2 end);
int AxisDistance(const CellElement& start, const CellElement& end);

/// In degrees, counterclockwise from the right.
float AngleForDirection(glm::ivec2 direction);
glm::ivec2 DirectionForAngle(float degrees);

/// Along the longer axis. In a tie, along the axis of `preferDirection`, or else along x.
glm::ivec2 DirectionTo(glm::ivec2 start, glm::ivec2 end, glm::ivec2 preferDirection = NoDirection);
/// Measured from the nearest of the element's cells.
glm::ivec2 DirectionTo(const CellElement& element, glm::ivec2 end, glm::ivec2 preferDirection = NoDirection);

/// Data gives offsets for an element facing up. This rotates them for one that faces `direction`.
glm::ivec2 RotateToDirection(glm::ivec2 offset, glm::ivec2 direction);
glm::ivec2 InverseRotateToDirection(glm::ivec2 offset, glm::ivec2 direction);

glm::ivec2 RandomDirection();
/// Between minRange and maxRange steps long, inclusive.
glm::ivec2 RandomOffset(int minRange, int maxRange);
/// Stretches or shortens the offset to fit the range, roughly keeping its direction. (0, 0) stays (0, 0).
glm::ivec2 ClampToRange(glm::ivec2 offset, int minRange, int maxRange);

struct Bounds {
    glm::ivec2 min, max;

    bool operator==(const Bounds&) const = default;
};
/// Without any coords, min is greater than max.
Bounds GetBounds(std::span<const glm::ivec2> coords);

/// The cell farthest in this direction; in a tie, the leftmost when looking that way. Null if there are none.
Cell* FindAnchorInDirection(std::span<Cell* const> cells, glm::ivec2 direction);

/// An L-shaped path from start to end, both included: the longer leg first, or the shorter.
PooledList<glm::ivec2> DirectPath(glm::ivec2 start, glm::ivec2 end, bool shortOffsetFirst = false);

}  // namespace quib::GridTraversal
