/*
 * Hits whatever is in its cell, after a short show if there are templates for one. Marking and
 * checking use the same probe, so a blocked cell is neither marked nor attacked; DoEffect doesn't
 * probe again.
 */
#include "battle/flow/attacks/StandardAttack.h"

#include "battle/grid/field/Grid.h"
#include "core/random/Picks.h"
#include "core/routines/Wait.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(StandardAttack)

static constexpr float showBeforeHit = 0.1f;  // seconds

void StandardAttack::MarkEffect(AttackCell& cell) {
    const BlockResult found = cell.CheckBlocked(blockedBy, damageType);
    if (IsEffectBlocked(found)) return;
    // Only the noted hasTarget matters here, not the outcome.
    cell.CheckTarget(found);
    if (markAsAssist)
        cell.AddAssistMark(cell.coords, damageType);
    else
        cell.AddMark(cell.coords, damage, damageType);
}

CellEffect::Outcome StandardAttack::CheckEffect(AttackCell& cell) {
    const BlockResult found = cell.CheckBlocked(blockedBy, damageType);
    return IsEffectBlocked(found) ? Outcome::NeverExecute : cell.CheckTarget(found);
}

Routine StandardAttack::DoEffect(std::shared_ptr<AttackCell> cell) {
    // Without templates there is no delay, and the hit comes at once.
    if (Cell* target = cell->GridCell(); target && !atkFX.empty()) {
        if (const Ref<Object>& effect = RandomElement(atkFX))
            cell->grid->InstantiateInCell(*effect, cell->coords);
        co_await Wait::ForSeconds(showBeforeHit);
        // The attacker can have died during the wait.
        if (!cell->IsAttackerThere()) co_return;
    }
    co_await AwaitIfAny(cell->DamageCell(cell->GridCell(), damage, damageType));
}

}  // namespace quib
