/*
 * Collects cells by their distance in steps to a center or to a rectangle. The overloads for a
 * center and for a range around an element end in CellsAround, which scans a box and keeps the
 * cells in range. IterateNeighborCells instead shifts the element's own cells by one step. Places
 * outside the grid are skipped, and an element must have a main cell.
 */
#include "battle/grid/traversal/GridAreas.h"

#include <algorithm>

#include "battle/grid/field/CellElement.h"
#include "battle/grid/field/Grid.h"

namespace quib::GridTraversal {
namespace {

/// The cells with a distance in this range to the rectangle `inner`, which is relative to the center.
PooledList<Cell*> CellsAround(const Cell& center, const Bounds& inner, int minRange, int maxRange) {
    PooledList<Cell*> cells;
    for (int x = inner.min.x - maxRange; x <= inner.max.x + maxRange; ++x) {
        for (int y = inner.min.y - maxRange; y <= inner.max.y + maxRange; ++y) {
            // Clamping gives the closest cell of the rectangle. For one from (0, 0) to (1, 1), the
            // place (3, -1) is nearest to (1, 0), at distance 2 + 1 = 3.
            const glm::ivec2 nearest(std::clamp(x, inner.min.x, inner.max.x),
                                     std::clamp(y, inner.min.y, inner.max.y));
            const int distance = ManhattanDistance({x, y}, nearest);
            if (distance < minRange || distance > maxRange) continue;
            if (Cell* cell = center.HomeGrid().TryCellAt(center.coords + glm::ivec2(x, y)))
                cells.push_back(cell);
        }
    }
    return cells;
}

}  // namespace

PooledList<Cell*> IterateCellsWithinRange(const Cell& center, int range) {
    return IterateCellsWithinRange(center, 0, range);
}

PooledList<Cell*> IterateCellsWithinRange(const Cell& center, int minRange, int maxRange) {
    return CellsAround(center, {{0, 0}, {0, 0}}, minRange, maxRange);
}

PooledList<Cell*> IterateCellsWithinRange(const CellElement& element, int range) {
    if (element.multiCell.empty()) return IterateCellsWithinRange(*element.MainCell(), range);
    // Distance 0 is the rectangle itself, so a minimum of 1 leaves it out. An element without
    // additional cells, above, gets its own cell too.
    return CellsAround(*element.MainCell(), GetBounds(element.multiCell), 1, range);
}

PooledList<Cell*> IterateNeighborCells(const CellElement& element, glm::ivec2 direction) {
    ExpectDirection(direction);
    PooledList<Cell*> neighbors;
    const auto own = element.AllCells();
    for (const Ref<Cell>& cell : own) {
        Cell* neighbor = cell->HomeGrid().TryCellAt(cell->coords + direction);
        // For an element two cells wide and a step to the right, the left cell's neighbor is the
        // element's own and is dropped.
        if (neighbor && std::ranges::find(own, neighbor) == own.end()) neighbors.push_back(neighbor);
    }
    return neighbors;
}

}  // namespace quib::GridTraversal
