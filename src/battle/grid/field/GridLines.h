#pragma once

#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"

/// Lines over the grid. Each asks `passes(cell)` for the cells on its way, in their order, and ends before
/// the first one that doesn't pass or that the grid lacks. The answer is the last cell that passed, or none.
namespace quib::GridTraversal {

/// This cell and at most so many beyond it.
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

/// At most so many cells beyond this one.
template <class Passes>
Cell* Raycast(const Cell& start, glm::ivec2 direction, int maxDistance, Passes passes) {
    return Linecast(start.HomeGrid().TryCellAt(start.coords + direction), direction, maxDistance - 1, passes);
}

/// How far the element could slide with so many steps. `actualDistance` counts also those for the cell that
/// stopped it.
Cell* SweepTest(CellElement& element, glm::ivec2 direction, int maxDistance, int* actualDistance = nullptr);

/// Any line, as steps along the axes. Says whether it came to its end; `last` is how far it came. It knows no
/// grid: `passes(coords)` is asked for every place after the start.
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
    int error = length.x - length.y;  // below 0 while the line runs above the cell, 0 through its corner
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

/// The same over cells; none also from a cell to itself.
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
