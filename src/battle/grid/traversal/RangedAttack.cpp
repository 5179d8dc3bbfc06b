/*
 * Decides whether an attack can hit, and from what distance, first between two cells and then
 * between whole elements, with -1 for no hit throughout. ReachCellWithRange applies this to a path
 * node: it picks the mover's nearest cell that can hit, checks the line of fire and returns a cost
 * or CannotReach.
 */
#include "battle/grid/traversal/RangedAttack.h"

#include "battle/grid/field/CellElement.h"
#include "battle/grid/field/GridLines.h"

namespace quib::GridTraversal {

int RangedAttack::AttackDistance(glm::ivec2 start, glm::ivec2 end) const {
    const int ahead = OffsetDistance(start, end), both = ManhattanDistance(start, end);
    // The range limits apply to `ahead`, but the result is `both`: if these are 3 and 4, the hit
    // needs a maxLateralOffset of at least 1 and returns 4.
    const bool canHit = minRange <= ahead && ahead <= maxRange && both - ahead <= maxLateralOffset;
    return canHit ? both : -1;
}

int RangedAttack::AttackDistance(const CellElement& element, glm::ivec2 end) const {
    int nearest = -1;
    for (const Ref<Cell>& cell : element.AllCells())
        if (const int distance = AttackDistance(cell->coords, end); distance >= 0)
            nearest = nearest < 0 ? distance : std::min(nearest, distance);
    return nearest;
}

int RangedAttack::AttackDistance(const CellElement& start, const CellElement& end) const {
    int nearest = -1;
    for (const Ref<Cell>& cell : end.AllCells())
        if (const int distance = AttackDistance(start, cell->coords); distance >= 0)
            nearest = nearest < 0 ? distance : std::min(nearest, distance);
    return nearest;
}

float ReachCellWithRange::operator()(CellElement& mover, const Node& node, glm::ivec2 target) const {
    const Grid& grid = node.cell.HomeGrid();
    const Cell* shootingCell = nullptr;
    int best = std::numeric_limits<int>::max();
    // Missing cells count as unable to hit; in a tie the cell considered first stays.
    auto consider = [&](const Cell* cell) {
        const int distance = cell ? attack.AttackDistance(cell->coords, target) : -1;
        if (distance < 0 || distance >= best) return;
        best = distance;
        shootingCell = cell;
    };
    consider(&node.cell);
    for (glm::ivec2 offset : mover.multiCell)
        consider(grid.TryCellAt(node.cell.coords + offset));

    const Cell* targetCell = grid.TryCellAt(target);
    if (!shootingCell || !targetCell) return CannotReach;
    // The target is accepted before its own blocking is tested, so whoever stands there doesn't
    // stop the shot.
    const Cell* hit = ObliqueRaycast(*shootingCell, *targetCell, [&](Cell& cell) {
        return &cell == targetCell || !mover.IsBlockedByCell(cell, attack.blocking);
    });
    if (hit != targetCell) return CannotReach;
    // With ranges 1 to 3 and a distanceCost of 2, distance 3 costs 4 and distance 1 nothing; with
    // -2 it is the reverse.
    const int tooFar = best - attack.minRange, tooNear = attack.maxRange - best;
    return attack.distanceCost > 0 ? attack.distanceCost * float(tooFar)
                                   : -attack.distanceCost * float(tooNear);
}

}  // namespace quib::GridTraversal
