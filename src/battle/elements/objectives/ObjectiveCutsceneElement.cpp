/*
 * Takes control away from the heroes when the objective's effect begins, and gives it back when
 * the element leaves the grid. Both ways go through Lock. EndObjectiveEffect isn't overridden, so
 * reaching the objective releases nothing.
 */
#include "battle/elements/objectives/ObjectiveCutsceneElement.h"

#include <algorithm>

#include "battle/flow/Battleground.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(ObjectiveCutsceneElement)

void ObjectiveCutsceneElement::BeginObjectiveEffect() {
    ObjectiveElement::BeginObjectiveEffect();
    Lock(true);
}

void ObjectiveCutsceneElement::OnWillRemoveFromGrid() {
    // Before the base class, while the element is still on the grid.
    Lock(false);
    ObjectiveElement::OnWillRemoveFromGrid();
}

void ObjectiveCutsceneElement::Lock(bool value) {
    Battleground* battle = Battleground::Main();
    // There may be no battle any more when the element is removed, and then there is nobody to
    // release.
    if (!battle) return;
    for (const Ref<PlayerElement>& hero : battle->heroes.All()) {
        if (!hero) continue;
        if (lockPlayers) hero->SetLock(value ? PlayerLocking::All : PlayerLocking::None);
        // The element passes itself along, so that the later call with None comes from the same
        // source as the one with All.
        if (disableAttacks)
            hero->DisableAttacks(*this, value ? ActionPatternMask::All : ActionPatternMask::None);
    }
    // An earlier override ends first in both cases: a second Lock(true) replaces it, and
    // Lock(false) stops here.
    uiOverride.End();
    if (value && hideUI) uiOverride = {battle->activeElements, BattleUIElements::None};
}

/// The heroes are locked until the level is over.
void ObjectiveCutsceneElement::ReportNeeds(LevelNeeds& needs) const {
    ObjectiveElement::ReportNeeds(needs);
    needs.Require(
        !lockPlayers || std::ranges::none_of(ISignalSender<ObjectiveSignal>::recipients,
                                             [](const auto& recipient) {
                                                 const auto* next =
                                                     dynamic_cast<const ObjectiveElement*>(recipient.Get());
                                                 // A follower with a negative duration waits for a
                                                 // report, which locked heroes can't bring about.
                                                 // With 0 or 5 it is reached by time alone, so it may
                                                 // follow.
                                                 return next && next->reachAfterDuration < 0;
                                             }),
        "an objective follows it, but from now on the player can't do anything any more");
}

}  // namespace quib
