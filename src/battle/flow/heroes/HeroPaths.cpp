/*
 * Works out where a hero has to stand for the cell the player points at, and which cells lead
 * there. A Goal settles on construction whether he enters the cell or stops beside it, and its
 * other methods rely on that result. PathFrom searches for a route to a suitable place, while
 * StraightPathFrom follows the direct line until something stops him.
 */
#include "battle/flow/heroes/HeroPaths.h"

#include <algorithm>
#include <glm/common.hpp>

#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/Holds.h"
#include "battle/grid/traversal/FindPath.h"

namespace quib::HeroPaths {

using GridTraversal::Cost;
using GridTraversal::ManhattanDistance;

// Counting starts at 1 because he already stands in the first cell. The other coordinates have to
// exist in his current grid.
int StepsOf(PlayerElement& hero, const Path& path) {
    int steps = 0;
    for (size_t i = 1; i < path.size(); ++i)
        steps += hero.CostForTraversingCell(*hero.CurrentGrid()->TryCellAt(path[i]), true).step;
    return steps;
}

static bool MayOnlyPass(PlayerElement& hero, Cell& cell) {
    const Cost cost = hero.CostForTraversingCell(cell, true);
    return !cost.IsClosed() && HasAny(cost.flags, GridTraversal::CellFlags::CannotStop);
}

// Tries the cell behind along x first, then along y. From (2, 3) to a curtain at (5, 1), the sign
// is (1, -1), so (6, 1) is tried before (5, 0). A cell behind that is closed, or that he may only
// pass too, doesn't count.
Cell& IntendedCell(PlayerElement& hero, const Cell& from, Cell& cell) {
    if (!MayOnlyPass(hero, cell) || Holds(cell, ElementKind::Player | ElementKind::GhostEnemy)) return cell;
    const glm::ivec2 on = glm::sign(cell.coords - from.coords);
    for (const glm::ivec2 step : {glm::ivec2(on.x, 0), glm::ivec2(0, on.y)}) {
        Cell* behind = step != glm::ivec2(0) ? cell.HomeGrid().TryCellAt(cell.coords + step) : nullptr;
        if (!behind || MayOnlyPass(hero, *behind)) continue;
        if (!hero.CostForTraversingCell(*behind, true).IsClosed()) return *behind;
    }
    return cell;
}

// The two cases exclude each other, since a cell he may only pass isn't closed. If a cell is
// closed but nothing there can be struck, `beside` stays empty, and the goal remains the cell
// itself.
Goal::Goal(PlayerElement& hero, Cell& cell) : hero(hero), cell(cell) {
    if (MayOnlyPass(hero, cell)) {
        beside.push_back(cell.coords);
        isStrike = Holds(cell, ElementKind::GhostEnemy);
    }
    if (!hero.CostForTraversingCell(cell, true).IsClosed()) return;
    std::vector<Ref<CellElement>> targets;
    hero.BlockingForCell(cell, DamageType::Regular, CellElement::DisabledCells::Check, &targets);
    // A target can cover several cells, and he may strike it from a neighbour of any of them.
    for (const Ref<CellElement>& target : targets)
        for (const Ref<Cell>& one : target->AllCells())
            beside.push_back(one->coords);
    isStrike = IsBeside();
}

glm::ivec2 Goal::Coords() const {
    return cell.coords;
}

bool Goal::IsReachedFrom(const Cell& place) const {
    auto isNext = [&](glm::ivec2 one) { return ManhattanDistance(one, place.coords) == 1; };
    return IsBeside() ? std::ranges::any_of(beside, isNext) : &place == &cell;
}

std::optional<glm::ivec2> Goal::DirectionFrom(const Cell& place) const {
    // A strike implies that `beside` has an entry, which min_element needs here.
    if (!isStrike) return {};
    auto distance = [&](glm::ivec2 one) { return ManhattanDistance(one, place.coords); };
    const glm::ivec2 nearest = *std::ranges::min_element(beside, {}, distance);
    return GridTraversal::DirectionTo(place.coords, nearest, hero.plan.Direction());
}

/// If he has been led away from his own cell, he strikes from elsewhere if he can: his own may be risky.
Path Goal::PathFrom(Cell& from) const {
    auto find = [&](bool mayReturn) {
        auto isThere = [&](CellElement&, const GridTraversal::Node& node, glm::ivec2) {
            const bool isOwn = hero.MainCell() == &node.cell;
            // His own cell is exempt from the test for stopping, because he may end there whenever
            // returning is allowed.
            const bool canStay = isOwn ? mayReturn : !MayOnlyPass(hero, node.cell);
            return canStay && IsReachedFrom(node.cell) ? 0 : GridTraversal::CannotReach;
        };
        return CoordsOf(GridTraversal::FindPath(hero, from, &cell, isThere));
    };
    // The detour that avoids his own cell is taken only if his remaining steps and the buff can
    // pay for it. Otherwise the second search may lead him back.
    if (isStrike && &from != hero.MainCell() && IsReachedFrom(*hero.MainCell()))
        if (Path path = find(false); !path.empty() && StepsOf(hero, path) <= hero.plan.StepsLeft())
            return path;
    return find(true);
}

Path Goal::StraightPathFrom(Cell& from) const {
    Path path;
    for (glm::ivec2 coords : GridTraversal::DirectPath(from.coords, cell.coords)) {
        Cell* next = cell.HomeGrid().TryCellAt(coords);
        // The start is exempt from the test, as he is already there. At the first obstacle, the
        // part found so far is returned.
        if (next != &from && !MayLeadThrough(next)) break;
        path.push_back(coords);
    }
    return path;
}

/// Pointing at a trap means this trap, not those on the way to it.
bool Goal::MayLeadThrough(Cell* next) const {
    if (!next) return false;
    const Cost cost = hero.CostForTraversingCell(*next, true);
    return next == &cell ? !cost.IsClosed() : !cost.IsImpassable();
}

}  // namespace quib::HeroPaths
