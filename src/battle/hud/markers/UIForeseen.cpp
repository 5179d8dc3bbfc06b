/*
 * Asks every frame of the planning phase whether the chosen piece of news holds for the element
 * below, and shows the sign accordingly.
 */
#include "battle/hud/markers/UIForeseen.h"

#include "battle/flow/foresight/Foresight.h"
#include "battle/flow/heroes/HeroBattle.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/hud/markers/UIAboveHead.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UIForeseen)

void UIForeseen::OnFrame() {
    const UIAboveHead* row = UI();
    const CellElement* target = row ? row->Target() : nullptr;
    SetShouldBeVisible(target && Battle().CurrentPhase() == Phase::PlayerPlanification && Awaits(*target));
}

bool UIForeseen::Awaits(const CellElement& target) const {
    // Answered by the heroes alone, so it needs no foreseen fate.
    if (tells == News::GetsAway) return HeroBattle::Current().heroes.GetsAway(target);
    const Fate* fate = Foresight::Of(target);
    if (!fate) return false;
    if (tells == News::Stunned) return fate->isStunned;
    // For a ghost with 3 hitpoints, a loss of 3 is enough. The test for a loss above 0 rules out
    // one that isn't touched.
    return target.Is(ElementKind::GhostEnemy) && fate->lost > 0 &&
           fate->lost >= target.Hitpoints()->Hitpoints();
}

}  // namespace quib
