/*
 * Decides in each frame whether an element shows the sign for waking. During the heroes' turn the
 * foreseen outcome decides, if there is one, and otherwise the last value passed to
 * SetShouldBeVisible. The arrows are then set from the same outcome.
 */
#include "battle/hud/markers/UIMonsterExclamation.h"

#include "battle/flow/foresight/Foresight.h"
#include "battle/flow/heroes/HeroBattle.h"
#include "battle/grid/sleep/EnemyProximityDetectionModule.h"
#include "battle/hud/markers/HeroArrows.h"
#include "battle/hud/markers/UIAboveHead.h"
#include "battle/hud/markers/UIElementTarget.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UIMonsterExclamation)

void UIMonsterExclamation::OnEnabled() {
    const UIAboveHead* row = UI();
    element = row ? row->Target() : nullptr;
    blow = row ? row->Owner().GetInChildren<UIElementTarget>(Include::All) : nullptr;
}

// Only stores the wish, as OnFrame has the last word. OnFrame has to call the base class's
// version, since a call of this one would recurse without end.
void UIMonsterExclamation::SetShouldBeVisible(bool value) {
    isWanted = value;
    OnFrame();
}

void UIMonsterExclamation::OnFrame() {
    const GridBattle* battle = GridBattle::Main();
    const bool isHeroesTurn = battle && (battle->CurrentPhase() == Phase::PlayerPlanification ||
                                         battle->CurrentPhase() == Phase::PlayerResolution);
    const ElementOutcome* outcome =
        isHeroesTurn && element && element->Proximity() ? Foresight::Of(*element) : nullptr;
    UIAboveHeadElement::SetShouldBeVisible(outcome ? outcome->isWoken && !(blow && blow->ShouldBeVisible())
                                                   : isWanted);
    if (!element || !ShouldBeVisible()) return;
    const unsigned wakers = outcome ? WhoWakesIt() : 0;
    // If heroes 0 and 2 wake it, `wakers` is 1 + 4 = 5. With `hurtHeroes` 5 as well no arrow is
    // wanted, but with 1 both are.
    PointAtHeroes(arrows, outcome && outcome->hurtHeroes == wakers ? 0 : wakers,
                  *element);  // another sign does that
}

/// One bit per hero it notices. 0 if another monster or a blow wakes it.
unsigned UIMonsterExclamation::WhoWakesIt() const {
    unsigned found = 0;
    const auto& heroes = HeroBattle::Current().heroes.All();
    for (size_t i = 0; i < heroes.size(); ++i)
        if (heroes[i] && element->Proximity()->ShouldDetect(*heroes[i])) found |= 1u << i;
    return found;
}

}  // namespace quib
