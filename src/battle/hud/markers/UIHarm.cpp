/*
 * Looks up every frame of the planning phase what the element below will do to the heroes, and
 * shows the sign if any of them is hurt. The outcome's bit mask picks both the heads and the
 * arrows, while its harm sets the size.
 */
#include "battle/hud/markers/UIHarm.h"

#include <algorithm>

#include "battle/flow/foresight/Foresight.h"
#include "battle/flow/heroes/HeroBattle.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/hud/Heads.h"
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
    // Past this point outcome and culprit can't be null, since the sign is only wanted with an
    // outcome, which needs a culprit.
    if (!ShouldBeVisible()) return;
    patch->color = GlowColor(harmColor);
    // Harm of 20 gives 1.05; from 50 on the size stays at 1.35.
    const float size = 0.85f + 0.01f * float(std::min(outcome->harm, 50));
    Owner().transform.SetLocalScale({size, size, 1});
    ShowHeads(outcome->hurtHeroes);
    PointAtHeroes(arrows, outcome->hurtHeroes, *culprit);
}

/// Two heads share the patch.
void UIHarm::ShowHeads(unsigned heroes) const {
    const auto& all = HeroBattle::Current().heroes.All();
    // The lowest two bits stand for the first two heroes. With 3 their heads sit at -0.14 and
    // 0.14; with 2 the second head is alone in the middle.
    const bool areBoth = (heroes & 3) == 3;
    for (size_t i = 0; i < std::min(heads.size(), all.size()); ++i) {
        const bool isHurt = all[i] && (heroes >> i & 1);
        heads[i]->SetActive(isHurt);
        if (!isHurt) continue;
        heads[i]->Get<SpriteRenderer>()->sprite = HeadOf(all[i]->playerProfile->name, "shock");
        heads[i]->transform.SetLocalPosition({areBoth ? (i == 0 ? -0.14f : 0.14f) : 0.0f, 0, 0});
    }
}

}  // namespace quib
