#include "battle/hud/markers/UIHarm.h"

#include <algorithm>

#include "battle/flow/foresight/Foresight.h"
#include "battle/flow/heroes/HeroBattle.h"
#include "battle/hud/PlannedHits.h"
#include "battle/hud/markers/HeroArrows.h"
#include "battle/hud/markers/UIAboveHead.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UIHarm)

void UIHarm::OnFrame() {
    const UIAboveHead* row = UI();
    const HeroBattle* battle = HeroBattle::Main();  // it may be gone before its interface
    const bool isPlanning = battle && battle->CurrentPhase() == Phase::PlayerPlanification;
    const CellElement* culprit = row && isPlanning ? row->Target() : nullptr;
    const ElementOutcome* outcome = culprit ? Foresight::Of(*culprit) : nullptr;
    SetShouldBeVisible(outcome && outcome->hurtHeroes != 0);
    if (!ShouldBeVisible()) return;
    piece->color = GlowColor(harmColor);
    const float size = 0.85f + 0.01f * float(std::min(outcome->harm, 50));
    Owner().transform.SetLocalScale({size, size, 1});
    PointAtHeroes(arrows, outcome->hurtHeroes, *culprit);
}

}  // namespace quib
