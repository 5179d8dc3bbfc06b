#include "battle/elements/objectives/ObjectiveCutsceneElement.h"

#include "battle/flow/Battleground.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(ObjectiveCutsceneElement)

void ObjectiveCutsceneElement::BeginObjectiveEffect() {
    ObjectiveElement::BeginObjectiveEffect();
    Lock(true);
}

void ObjectiveCutsceneElement::OnWillRemoveFromGrid() {
    Lock(false);
    ObjectiveElement::OnWillRemoveFromGrid();
}

void ObjectiveCutsceneElement::Lock(bool value) {
    Battleground* battle = Battleground::Main();
    if (!battle) return;
    for (const Ref<PlayerElement>& hero : battle->heroes.All()) {
        if (!hero) continue;
        if (lockPlayers) hero->SetLock(value ? PlayerLocking::All : PlayerLocking::None);
        if (disableAttacks)
            hero->DisableAttacks(*this, value ? ActionPatternMask::All : ActionPatternMask::None);
    }
    bare.End();
    if (value && hideUI) bare = {battle->activeElements, BattleUIElements::None};
}

}  // namespace quib
