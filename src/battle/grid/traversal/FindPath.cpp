/*
 * Lets PathSearch run over a Grid from the point of view of one element. GridForElement turns the
 * questions of the search into calls to the element, for costs, and to the reach condition, for
 * where a path may end. The Reach functions are ready-made conditions, which answer 0 or
 * CannotReach. CellToStopIn is separate from the search and picks a cell to stand in.
 */
#include "battle/grid/traversal/FindPath.h"

#include <algorithm>

#include "battle/grid/field/CellElement.h"
#include "battle/grid/field/Grid.h"

namespace quib::GridTraversal {
namespace {

/// The grid as seen by the element that walks over it.
struct GridForElement {
    glm::ivec2 Size() const { return grid.Size(); }
    Cost CostOf(glm::ivec2 coords, bool willStop) const {
        // The cell is dereferenced unchecked; PathSearch tests coordinates against Size() before
        // it enters a cell.
        return mover.CostForTraversingCell(*grid.TryCellAt(coords), willStop);
    }
    float ReachValue(glm::ivec2 coords, float score, int steps) const {
        return condition(mover, {*grid.TryCellAt(coords), score, steps}, target);
    }

    Grid& grid;
    CellElement& mover;
    const FindPathReachCondition& condition;
    glm::ivec2 target;
};

/// Whether any cell of the mover passes the test while its main cell is `mainCell`.
template <class Test>
bool AnyCell(const CellElement& mover, glm::ivec2 mainCell, Test test) {
    auto isThere = [&](glm::ivec2 offset) { return test(mainCell + offset); };
    return test(mainCell) || std::ranges::any_of(mover.multiCell, isThere);
}

}  // namespace

float ReachCellExactly(CellElement&, const Node& node, glm::ivec2 target) {
    return node.cell.coords == target ? 0 : CannotReach;
}

float ReachCellOverlap(CellElement& mover, const Node& node, glm::ivec2 target) {
    auto isTarget = [&](glm::ivec2 coords) { return coords == target; };
    // With the main cell at (3, 2) and an offset of (1, 0), the target (4, 2) is reached.
    return AnyCell(mover, node.cell.coords, isTarget) ? 0 : CannotReach;
}

float ReachCellOverlapNeighbor(CellElement& mover, const Node& node, glm::ivec2 target) {
    // Diagonal cells have distance 2 and don't count, nor does the target itself with distance 0.
    auto isBeside = [&](glm::ivec2 coords) { return ManhattanDistance(coords, target) == 1; };
    return AnyCell(mover, node.cell.coords, isBeside) ? 0 : CannotReach;
}

Cell& CellToStopIn(CellElement& element, Cell& cell) {
    auto isTaken = [&](const Cell& one) {
        return std::ranges::any_of(one.Elements(), [&](const Ref<CellElement>& other) {
            const CellFlags flags = other->GetCostForTraversingElement(element, true).flags;
            // The element doesn't get in its own way, so the cell it stands in isn't taken by it.
            return other != &element && HasAny(flags, CellFlags::CannotStop);
        });
    };
    if (!isTaken(cell)) return cell;
    for (glm::ivec2 direction : CardinalDirections)
        if (Cell* next = cell.HomeGrid().TryCellAt(cell.coords + direction);
            next && !isTaken(*next) && element.CanTraverseCell(*next))
            return *next;
    // No neighbor is free either, so the caller gets a cell that is taken.
    return cell;
}

Path FindPath(CellElement& element, Cell& from, Cell* to, FindPathReachCondition condition) {
    const glm::ivec2 target = to ? to->coords : targetReachCoords;
    const GridForElement map{from.HomeGrid(), element, condition, target};
    // Without a target, the null pointer makes the search prefer cells far from the start.
    // ReachCellExactly then never matches (-1, -1), and the path is empty.
    return PathSearch(map).Find(from.coords, to ? &target : nullptr);
}

}  // namespace quib::GridTraversal
