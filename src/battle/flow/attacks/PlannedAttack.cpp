/*
 * Turns an action pattern into cells on the grid, turned and placed to suit the attacker, and lets
 * the pattern mark them. Mark lays them out afresh each time, so what the old cells remembered,
 * such as hasTarget, is gone.
 */
#include "battle/flow/attacks/PlannedAttack.h"

#include <algorithm>

#include "battle/flow/attacks/AttackCell.h"
#include "battle/flow/attacks/CellEffect.h"
#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/traversal/GridTraversal.h"

namespace quib {

PlannedAttack::PlannedAttack(MovingElement& attacker, ActionPattern& pattern)
    : attacker(&attacker), pattern(&pattern) {}
PlannedAttack::~PlannedAttack() = default;

void PlannedAttack::Mark() {
    LayOut();
    pattern->MarkAttack(*this);
}

void PlannedAttack::LayOut() {
    cells.clear();
    const glm::ivec2 direction = attacker->GhostOrOwnDirection();
    const glm::ivec2 base = pattern->FindAnchor(*attacker) + anchorOffset;
    for (const ActionPatternCell& cell : pattern->cells) {
        if (!cell.effect) continue;
        // The effect has to make the cell itself: CellEffectOf later casts it to its own kind
        // without a check.
        auto& made = cells.emplace_back(cell.effect->MakeCell());
        made->attacker = attacker;
        made->grid = attacker->CurrentGrid();
        made->cell = cell;
        made->requireTarget = pattern->requireTarget;
        made->disabledCells = markInDisabledCells ? CellElement::DisabledCells::Check
                                                  : CellElement::DisabledCells::BlockNothing;
        // Both start at the same place. Pulling the pattern back changes coords, while laidOutAt
        // tells where the cell was planned.
        made->laidOutAt = made->coords = base + GridTraversal::RotateToDirection(cell.position, direction);
        made->direction = GridTraversal::RotateToDirection(cell.direction, direction);
    }
}

bool PlannedAttack::HasTarget() const {
    // False until the effects have noted their targets in CheckTarget.
    return std::ranges::any_of(cells, [](const auto& cell) { return cell->hasTarget; });
}

void PlannedAttack::ForceIncidental() {
    for (const auto& cell : cells)
        cell->forceIncidental = true;
}

}  // namespace quib
