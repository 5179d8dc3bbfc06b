/*
 * Strikes cell by cell along a line, up to the cell that Aim picks as the last. Mark and CheckCell
 * both aim anew and leave the reach in the LineCell; Do doesn't probe again but relies on that
 * distance.
 */
#include "battle/flow/attacks/DirectionalAttack.h"

#include "battle/grid/elements/MovingElement.h"
#include "engine/data/Describe.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {

REGISTER_ASSET(DirectionalAttack)

BlockResult DirectionalAttack::Aim(LineCell& cell) const {
    const auto line = ProbeLine(cell, blockedBy, damageType);
    BlockResult all = BlockResult::None;
    int lastTarget = -1;
    for (int i = 0; i < int(line.size()); ++i) {
        if (!HasTarget(line[i])) continue;
        all = all | line[i];
        lastTarget = i;
    }
    const bool isBlocked = !line.empty() && HasAny(line.back(), BlockResult::Blocked);
    // If 4 cells were probed and the last is blocked, this is 4 - 1 - 1 = 2. An empty line, or one
    // blocked in cell 0, gives -1, so nothing is hit unless a target ends the line.
    const int lastFree = int(line.size()) - 1 - isBlocked;
    cell.distance = stopAtLastTarget && lastTarget >= 0 ? lastTarget : lastFree;
    return all;
}

void DirectionalAttack::Mark(LineCell& cell) {
    const BlockResult found = Aim(cell);
    if (cell.distance < 0) return;
    // Called for the hasTarget it notes; the outcome doesn't matter for marks.
    cell.CheckTarget(found);
    for (int i = 0; i <= cell.distance; ++i)
        cell.AddMark(cell.CoordsOnLine(i), i < cell.distance ? grazingDamage : damage, damageType,
                     cell.direction);
}

CellEffect::Outcome DirectionalAttack::CheckCell(LineCell& cell) {
    const BlockResult found = Aim(cell);
    return cell.distance < 0 ? Outcome::NeverExecute : cell.CheckTarget(found);
}

Routine DirectionalAttack::Do(std::shared_ptr<LineCell> cell) {
    // Asked before each cell, since the attacker may have died during the last wait.
    for (int i = 0; i <= cell->distance && cell->IsAttackerThere(); ++i) {
        const bool isLast = i == cell->distance;
        const glm::ivec2 place = cell->CoordsOnLine(i);
        Dovarozuv::Perform(isLast ? hitEffect : grazingEffect,
                           EffectTarget::From(*cell->attacker, place, cell->direction));
        co_await AwaitIfAny(
            cell->DamageCell(cell->CellAt(place), isLast ? damage : grazingDamage, damageType));
    }
}

}  // namespace quib
