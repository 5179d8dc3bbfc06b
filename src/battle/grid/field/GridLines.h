#pragma once

#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"

/// Lines over the grid. Each calls `passes(cell)` for the cells on its way, in order, and stops before the
/// first one that doesn't pass or doesn't exist. Returns the last cell that passed, or null.
namespace quib::GridTraversal {

/// Covers `cell` and at most `distance` cells beyond it.
template <class Passes>
Cell* Linecast(Cell* cell, glm::ivec2 direction, int distance, Passes passes) {
    ExpectDirection(direction);
    Cell* last = nullptr;
    for (; distance >= 0 && cell && passes(*cell); --distance) {
        last = cell;
        cell = cell->HomeGrid().TryCellAt(cell->coords + direction);
    }
    return last;
}

/// Covers at most `maxDistance` cells, not counting `start`.
template <class Passes>
Cell* Raycast(const Cell& start, glm::ivec2 direction, int maxDistance, Passes passes) {
    return Linecast(start.HomeGrid().TryCellAt(start.coords + direction), direction, maxDistance - 1, passes);
}

/// How far the element could slide with this many steps. `actualDistance` includes the steps for the cell
/// that stopped it.
Cell* SweepTest(CellElement& element, glm::ivec2 direction, int maxDistance, int* actualDistance = nullptr);

/// A line in any direction, made of steps along the axes. Returns whether it reached its end; `last` is how
/// far it came. Needs no grid: `passes(coords)` is called for every place after the start.
template <class Passes>
bool ObliqueRaycast(glm::ivec2 start, glm::ivec2 end, glm::ivec2& last, Passes passes) {
    const glm::ivec2 length(std::abs(end.x - start.x), std::abs(end.y - start.y));
    const glm::ivec2 across(end.x > start.x ? 1 : -1, 0), up(0, end.y > start.y ? 1 : -1);
    last = start;
    auto step = [&](glm::ivec2 offset) {
        if (!passes(last + offset)) return false;
        last += offset;
        return true;
    };
    int error = length.x - length.y;  // negative: the line runs above the cell; 0: through its corner
    for (int steps = length.x + length.y; steps > 0; --steps) {
        if (error >= 0 && step(across))
            error -= 2 * length.y;
        else if (error <= 0 && step(up))
            error += 2 * length.x;
        else
            return false;
    }
    return true;
}

/// The same over cells. Also null from a cell to itself.
template <class Passes>
Cell* ObliqueRaycast(const Cell& start, const Cell& end, Passes passes) {
    Cell* lastCell = nullptr;
    glm::ivec2 last;
    ObliqueRaycast(start.coords, end.coords, last, [&](glm::ivec2 coords) {
        Cell* cell = start.HomeGrid().TryCellAt(coords);
        if (!cell || !passes(*cell)) return false;
        lastCell = cell;
        return true;
    });
    return lastCell;
}

}  // namespace quib::GridTraversal
