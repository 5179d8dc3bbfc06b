/*
 * Decides each frame whether one kind of foreseen effect applies to the row's target, and lets the
 * sign show only while the player plans.
 */
#include "battle/hud/markers/UIPredictedEffect.h"

#include "battle/flow/foresight/Foresight.h"
#include "battle/flow/heroes/HeroBattle.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/hud/markers/UIAboveHead.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UIPredictedEffect)

void UIPredictedEffect::OnFrame() {
    const UIAboveHead* row = UI();
    const CellElement* target = row ? row->Target() : nullptr;
    SetShouldBeVisible(target && Battle().CurrentPhase() == Phase::PlayerPlanification &&
                       WillAffect(*target));
}

bool UIPredictedEffect::WillAffect(const CellElement& target) const {
    if (prediction == Prediction::EscapesCombo) return HeroBattle::Current().heroes.EscapesCombo(target);
    const ElementOutcome* outcome = Foresight::Of(target);
    if (!outcome) return false;
    if (prediction == Prediction::Stunned) return outcome->isStunned;
    // Without the check for a loss, a ghost already at 0 would pass as 0 >= 0. With 2 hitpoints
    // left, a loss of 2 counts and a loss of 1 doesn't.
    return target.Is(ElementKind::GhostEnemy) && outcome->lost > 0 &&
           outcome->lost >= target.Hitpoints()->Hitpoints();
}

}  // namespace quib
