/*
 * Carries out two effects that deal no damage: an arc shown while the attack is marked, and
 * something performed in the cell when it happens.
 */
#include "battle/flow/attacks/ShownEffects.h"

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/modules/AttackArcModule.h"
#include "engine/data/Describe.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {

REGISTER_ASSET(AttackArcEffect)
REGISTER_ASSET(ShownInCell)

void AttackArcEffect::MarkEffect(AttackCell& cell) {
    auto* arc = cell.attacker->Get<AttackArcModule>();
    if (arc && cell.GridCell()) arc->ShowArc(*cell.GridCell());
}

Routine ShownInCell::DoEffect(std::shared_ptr<AttackCell> cell) {
    // The probe needs a damage type, though nothing is hit here.
    if (!IsEffectBlocked(cell->CheckBlocked(blockedBy, DamageType::Regular)))
        Dovarozuv::Perform(effect, EffectTarget::From(*cell->attacker, cell->coords, cell->direction));
    return {};
}

}  // namespace quib
