#include "battle/hud/buttons/UIResetPlayerButton.h"

#include "battle/flow/heroes/HeroBattle.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/hud/Heads.h"
#include "engine/data/Describe.h"
#include "presentation/audio/Sound.h"
#include "ui/layout/AnimatedVisibility.h"

namespace quib {

REGISTER_COMPONENT(UIResetPlayerButton)

void UIResetPlayerButton::OnEnabled() {
    BattleButton::OnEnabled();
    if (HeroBattle* battle = HeroBattle::Main())
        WhileEnabled(battle->OnPlayerAttackReset, &UIResetPlayerButton::PlayerAttackReset);
}

void UIResetPlayerButton::PlayerAttackReset(PlayerElement&) {
    Sound::Play(*this, sound.Get());
}

bool UIResetPlayerButton::CanBeUsed() const {
    const HeroBattle& battle = HeroBattle::Current();
    return battle.CurrentPhase() == Phase::PlayerPlanification && battle.CanResetPlayerMovement();
}

void UIResetPlayerButton::UpdateIcon() {
    const PlayerElement* next = CanBeUsed() ? HeroBattle::Current().NextPlayerToReset() : nullptr;
    const bool isShown = next && next->playerProfile;
    if (isShown) head->SetSprite(HeadOf(next->playerProfile->name, "normal"));
    AnimatedVisibility::Show(head->Owner(), isShown);
}

void UIResetPlayerButton::OnClick() {
    if (CanBeUsed()) HeroBattle::Current().ResetPlayerMovement();
}

}  // namespace quib
