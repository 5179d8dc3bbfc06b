#include "battle/hud/buttons/UIFaceButton.h"

#include "battle/flow/heroes/HeroBattle.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/hud/buttons/BattleUI.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UIFaceButton)

PlayerElement* UIFaceButton::Hero() const {
    const HeroBattle& battle = HeroBattle::Current();
    return isGuest ? battle.ZendriPlayer() : battle.QuibPlayer();
}

bool UIFaceButton::CanBeUsed() const {
    return HeroBattle::Current().Selection() && Hero() && Hero()->CanBeSelected();
}

std::string UIFaceButton::UnavailableReason() const {
    return Battle().CurrentPhase() == Phase::PlayerPlanification ? "OnlyOneCanMove"
                                                                 : BattleUI::WrongPhaseReason();
}

void UIFaceButton::OnClick() {
    if (!CanBeUsed()) return;
    HeroSelection& selection = *HeroBattle::Current().Selection();
    PlayerElement& hero = *Hero();
    if (selection.Selected() != &hero) return selection.SetSelected(&hero);
    if (auto* animation = hero.GhostOrSelf().Animation()) animation->PlayAnimation(hero.selectAnimation);
}

}  // namespace quib
