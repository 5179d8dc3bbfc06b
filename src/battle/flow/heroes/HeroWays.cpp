/*
 * Turns a cell that was pointed at into the cells a hero would step through. Costs, blocking and
 * path searches are asked of the hero himself, so a way reflects what stands in the grid at that
 * moment. To falls back on a partial way if the search finds none, while Beside accepts just a
 * place next to its cells.
 */
#include "battle/flow/heroes/HeroWays.h"

#include <algorithm>

#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/traversal/FindPath.h"

namespace quib::HeroWays {

using GridTraversal::CellFlags;
using GridTraversal::Cost;

// Empty if the hero can walk into the cell. Otherwise lists the cells of what blocks it there, so
// that something two cells wide can also be reached from beside its other half.
std::vector<glm::ivec2> CellsToStrike(PlayerElement& hero, Cell& cell) {
    std::vector<glm::ivec2> cells;
    std::vector<Ref<CellElement>> targets;
    if (!hero.CostForTraversingCell(cell, true).IsClosed()) return cells;
    hero.BlockingForCell(cell, DamageType::Regular, CellElement::DisabledCells::Check, &targets);
    for (const Ref<CellElement>& target : targets)
        for (const Ref<Cell>& one : target->AllCells())
            cells.push_back(one->coords);
    return cells;
}

bool MayOnlyPass(PlayerElement& hero, Cell& cell) {
    const Cost cost = hero.CostForTraversingCell(cell, true);
    return !cost.IsClosed() && HasAny(cost.flags, CellFlags::CannotStop);
}

/// Who points at a trap means it, but not those on the way.
static bool MayLeadThrough(PlayerElement& hero, Cell* next, const Cell& target) {
    if (!next) return false;
    const Cost cost = hero.CostForTraversingCell(*next, true);
    return next == &target ? !cost.IsClosed() : !cost.IsImpassable();
}

// When no path is found, he is led along the direct path up to the first cell that stops him. With
// (0,0) to (3,0) and (2,0) impassable, the way is (0,0), (1,0).
Way To(PlayerElement& hero, Cell& from, Cell& cell) {
    Way way = CoordsOf(GridTraversal::FindPath(hero, from, &cell));
    if (!way.empty()) return way;
    for (glm::ivec2 coords : GridTraversal::DirectPath(from.coords, cell.coords)) {
        Cell* next = cell.HomeGrid().TryCellAt(coords);
        if (next != &from && !MayLeadThrough(hero, next, cell)) break;
        way.push_back(coords);
    }
    return way;
}

// The cells must not be empty. Diagonal neighbours don't count: from (2,3) to (3,4) the distance
// is 2.
Way Beside(PlayerElement& hero, Cell& from, std::span<const glm::ivec2> cells) {
    auto isThere = [&](CellElement&, const GridTraversal::Node& node, glm::ivec2) {
        const bool isBeside = std::ranges::any_of(cells, [&](glm::ivec2 one) {
            return GridTraversal::ManhattanDistance(one, node.cell.coords) == 1;
        });
        // He may remain where he already stands, even if others could only pass there.
        const bool canStay = hero.MainCell() == &node.cell || !MayOnlyPass(hero, node.cell);
        return isBeside && canStay ? 0 : GridTraversal::CannotReach;
    };
    return CoordsOf(GridTraversal::FindPath(hero, from, from.HomeGrid().TryCellAt(cells.front()), isThere));
}

// Starts at 1 because he already stands in the first cell. The cells must lie in his current grid.
int StepsOf(PlayerElement& hero, const Way& way) {
    int steps = 0;
    for (size_t i = 1; i < way.size(); ++i)
        steps += hero.CostForTraversingCell(*hero.CurrentGrid()->TryCellAt(way[i]), true).step;
    return steps;
}

}  // namespace quib::HeroWays
