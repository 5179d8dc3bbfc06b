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

/// Distances and directions. A direction is a step along one axis: right {1, 0}, up {0, 1} and their
/// opposites; others throw.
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
/// In the steps of a king on a chessboard.
int OffsetDistance(glm::ivec2 start, glm::ivec2 end);
/// Along a row or column, or -1 if they share none.
int AxisDistance(glm::ivec2 start, glm::ivec2 end);

// Between any of their cells. They have to be on the grid.
int ManhattanDistance(const CellElement& element, glm::ivec2 end);
int ManhattanDistance(const CellElement& start, const CellElement& end);
/// The greatest number there is if they share no row or column.
int AxisDistance(const CellElement& element, glm::ivec2 end);
int AxisDistance(const CellElement& start, const CellElement& end);

/// In degrees, counted from the right.
float AngleForDirection(glm::ivec2 direction);
glm::ivec2 DirectionForAngle(float degrees);

/// Along the longer way. If both are the same, it prefers the axis of the given direction, and x without one.
glm::ivec2 DirectionTo(glm::ivec2 start, glm::ivec2 end, glm::ivec2 preferDirection = NoDirection);
/// Starts at the nearest of its cells.
glm::ivec2 DirectionTo(const CellElement& element, glm::ivec2 end, glm::ivec2 preferDirection = NoDirection);

/// Turns what data says for facing up into what it means for facing this way.
glm::ivec2 RotateToDirection(glm::ivec2 offset, glm::ivec2 direction);
glm::ivec2 InverseRotateToDirection(glm::ivec2 offset, glm::ivec2 direction);

glm::ivec2 RandomDirection();
/// Its length is from min to max steps, both included.
glm::ivec2 RandomOffset(int minRange, int maxRange);
/// About as before, but neither shorter nor longer than this. Nothing stays nothing.
glm::ivec2 ClampToRange(glm::ivec2 offset, int minRange, int maxRange);

struct Bounds {
    glm::ivec2 min, max;

    bool operator==(const Bounds&) const = default;
};
/// If there are none, min is greater than max.
Bounds GetBounds(std::span<const glm::ivec2> coords);

/// The cell that lies farthest in this direction; of several the leftmost, seen from there. None of none.
Cell* FindAnchorInDirection(std::span<Cell* const> cells, glm::ivec2 direction);

/// An L from start to end, both included: along the longer way first, or along the shorter.
PooledList<glm::ivec2> DirectPath(glm::ivec2 start, glm::ivec2 end, bool shortOffsetFirst = false);

}  // namespace quib::GridTraversal
