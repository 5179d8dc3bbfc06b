/*
 * Calculates with cells and directions on the grid: distances, turns, angles, random offsets,
 * bounds and paths. A direction is one step along an axis, with y pointing up. Elements can cover
 * several cells, so their distances and directions are measured from the cell nearest to the goal.
 * Nothing is stored here between calls, but the random functions draw from the current world's
 * generator.
 */
#include "battle/grid/field/GridTraversal.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

#include "battle/grid/field/CellElement.h"
#include "core/random/Picks.h"

namespace quib::GridTraversal {
namespace {

glm::ivec2 Abs(glm::ivec2 offset) {
    return {std::abs(offset.x), std::abs(offset.y)};
}

/// -1, 0 or 1.
int Sign(int number) {
    return (number > 0) - (number < 0);
}

// The dot product: how far the coordinates lie in that direction. (3, 2) along Left gives -3.
int Along(glm::ivec2 coords, glm::ivec2 direction) {
    return coords.x * direction.x + coords.y * direction.y;
}

/// The smallest distance of any of the element's cells, ignoring negative ones. INT_MAX if there is none.
template <class Distance>
int Nearest(const CellElement& element, Distance distance) {
    int nearest = std::numeric_limits<int>::max();
    for (const Ref<Cell>& cell : element.AllCells())
        if (const int one = distance(cell->coords); one >= 0) nearest = std::min(nearest, one);
    return nearest;
}

}  // namespace

void ExpectDirection(glm::ivec2 direction) {
    if (ManhattanDistance({0, 0}, direction) != 1)
        throw std::invalid_argument("Direction must have only component set to (-)1");
}

int OffsetDistance(glm::ivec2 start, glm::ivec2 end) {
    const glm::ivec2 offset = Abs(end - start);
    // A diagonal neighbour is at distance 1 here, but at 2 by ManhattanDistance().
    return std::max(offset.x, offset.y);
}

int AxisDistance(glm::ivec2 start, glm::ivec2 end) {
    const glm::ivec2 offset = end - start;
    // Returns -1 if the two don't share a row or column: from (0, 0) to (0, 3) it is 3, to (1, 3)
    // it is -1.
    return offset.x != 0 && offset.y != 0 ? -1 : ManhattanDistance(start, end);
}

int ManhattanDistance(const CellElement& element, glm::ivec2 end) {
    return Nearest(element, [&](glm::ivec2 cell) { return ManhattanDistance(cell, end); });
}

int ManhattanDistance(const CellElement& start, const CellElement& end) {
    return Nearest(start, [&](glm::ivec2 cell) { return ManhattanDistance(end, cell); });
}

int AxisDistance(const CellElement& element, glm::ivec2 end) {
    return Nearest(element, [&](glm::ivec2 cell) { return AxisDistance(cell, end); });
}

int AxisDistance(const CellElement& start, const CellElement& end) {
    // A cell of `start` without a straight line to `end` yields INT_MAX from the inner call. That
    // isn't negative, but loses against any real distance, so INT_MAX is left only if no pair of
    // cells is in line.
    return Nearest(start, [&](glm::ivec2 cell) { return AxisDistance(end, cell); });
}

float AngleForDirection(glm::ivec2 direction) {
    return direction == Right ? 0 : direction == Down ? -90 : direction == Left ? 180 : 90;
}

glm::ivec2 DirectionForAngle(float degrees) {
    // Expects degrees from -180 to 180. The diagonals go to the vertical directions: 45 and 135
    // give Up, -45 gives Down.
    if (std::abs(degrees) < 45) return Right;
    if (std::abs(degrees) > 135) return Left;
    return degrees > 0 ? Up : Down;
}

glm::ivec2 DirectionTo(glm::ivec2 start, glm::ivec2 end, glm::ivec2 preferDirection) {
    const glm::ivec2 offset = end - start, length = Abs(offset), preferred = Abs(preferDirection);
    // The longer way wins: (2, -3) gives (0, -1). Only a tie asks the preferred direction, and
    // goes sideways unless that is vertical. Equal places give (0, 0), which is no valid
    // direction.
    const bool goesUp = length.x == length.y ? preferred.x < preferred.y : length.x < length.y;
    return goesUp ? glm::ivec2(0, Sign(offset.y)) : glm::ivec2(Sign(offset.x), 0);
}

glm::ivec2 DirectionTo(const CellElement& element, glm::ivec2 end, glm::ivec2 preferDirection) {
    const auto cells = element.AllCells();
    auto distance = [&](const Ref<Cell>& cell) { return ManhattanDistance(cell->coords, end); };
    // Needs an element with at least one cell. Among equally near cells the first counts.
    return DirectionTo((*std::ranges::min_element(cells, {}, distance))->coords, end, preferDirection);
}

glm::ivec2 RotateToDirection(glm::ivec2 offset, glm::ivec2 direction) {
    ExpectDirection(direction);
    // Takes the offset as seen when facing Up and turns it with the viewer: Up changes nothing,
    // and (1, 2) towards Right becomes (2, -1).
    return {offset.x * direction.y + offset.y * direction.x, offset.y * direction.y - offset.x * direction.x};
}

glm::ivec2 InverseRotateToDirection(glm::ivec2 offset, glm::ivec2 direction) {
    // A turn to the right is undone by one to the left, hence the negative x. Up and Down undo
    // themselves.
    return RotateToDirection(offset, {-direction.x, direction.y});
}

glm::ivec2 RandomDirection() {
    const glm::ivec2 direction = World::Current().random.Value() < 0.5f ? Right : Up;
    return direction * RandomSign();
}

glm::ivec2 RandomOffset(int minRange, int maxRange) {
    Random& random = World::Current().random;
    const int length = random.Range(minRange, maxRange + 1);
    const int across = random.Range(0, length + 1);
    const int signAcross = RandomSign();
    // What `across` leaves of the length goes up or down, so the sum of both parts is the drawn
    // length.
    return {across * signAcross, (length - across) * RandomSign()};
}

glm::ivec2 ClampToRange(glm::ivec2 offset, int minRange, int maxRange) {
    const int64_t length = ManhattanDistance({0, 0}, offset);
    const int64_t wanted = std::clamp<int64_t>(length, minRange, maxRange);
    // A zero offset has no direction to stretch it in, and its length would be a divisor below.
    if (length == 0 || wanted == length) return offset;
    // Rounds the share of x up and gives y the remainder, so the new length is exact: (1, 1)
    // stretched to 3 becomes (2, 1), and (-3, 1) cut to 2 becomes (-2, 0). The product is
    // calculated in 64 bits.
    const int across = int((std::abs(offset.x) * wanted + length - 1) / length);  // the rest goes up or down
    return {offset.x < 0 ? -across : across, int(wanted - across) * (offset.y < 0 ? -1 : 1)};
}

Bounds GetBounds(std::span<const glm::ivec2> coords) {
    using Limits = std::numeric_limits<int>;
    // Starts inside out, so that the first coordinates replace both corners. Without any, min
    // stays above max.
    Bounds bounds{glm::ivec2(Limits::max()), glm::ivec2(Limits::min())};
    for (glm::ivec2 one : coords) {
        bounds.min = {std::min(bounds.min.x, one.x), std::min(bounds.min.y, one.y)};
        bounds.max = {std::max(bounds.max.x, one.x), std::max(bounds.max.y, one.y)};
    }
    return bounds;
}

Cell* FindAnchorInDirection(std::span<Cell* const> cells, glm::ivec2 direction) {
    const glm::ivec2 left = RotateToDirection(Left, direction);
    auto place = [&](const Cell* cell) {
        return std::pair(Along(cell->coords, direction), Along(cell->coords, left));
    };
    // Pairs compare their first part first: the farthest cell in the direction wins, and among
    // equals the one most to the left when looking that way. In a block of 2 by 2 cells facing
    // Right, that is the upper right one.
    const auto anchor = std::ranges::max_element(cells, {}, place);
    return anchor == cells.end() ? nullptr : *anchor;
}

PooledList<glm::ivec2> DirectPath(glm::ivec2 start, glm::ivec2 end, bool shortOffsetFirst) {
    const glm::ivec2 length = Abs(end - start);
    // The longer side comes first, or up and down if both are equal; `shortOffsetFirst` reverses
    // either choice.
    const bool goesUpFirst = (length.y >= length.x) != shortOffsetFirst;
    const glm::ivec2 corner = goesUpFirst ? glm::ivec2(start.x, end.y) : glm::ivec2(end.x, start.y);
    PooledList<glm::ivec2> path;
    // Each leg adds its cells without its target, so the corner isn't added twice and the end
    // follows separately. From (0, 0) to (1, 2), longer side first, the path is (0, 0), (0, 1),
    // (0, 2), (1, 2). If start and end are equal, it is that one cell.
    for (glm::ivec2 target : {corner, end})
        for (; start != target; start += DirectionTo(start, target))
            path.push_back(start);
    path.push_back(end);
    return path;
}

}  // namespace quib::GridTraversal
