#include "battle/hud/buttons/UIFaceButton.h"

#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/hud/buttons/BattleUI.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UIFaceButton)

PlayerElement* UIFaceButton::Hero() const {
    const Battleground& battle = Battleground::Current();
    return isGuest ? battle.ZendriPlayer() : battle.QuibPlayer();
}

bool UIFaceButton::CanBeUsed() const {
    return Battleground::Current().Commander() && Hero() && Hero()->CanBeSelected();
}

std::string UIFaceButton::WhyNot() const {
    return Battle().CurrentPhase() == Phase::PlayerPlanification ? "OnlyOneCanMove" : BattleUI::WhyNotNow();
}

void UIFaceButton::OnClick() {
    if (!CanBeUsed()) return;
    BattleCommander& commander = *Battleground::Current().Commander();
    PlayerElement& hero = *Hero();
    if (commander.Selected() != &hero) return commander.SetSelected(&hero);
    if (auto* animation = hero.GhostOrSelf().Animation()) animation->PlayAnimation(hero.selectAnimation);
}

}  // namespace quib
