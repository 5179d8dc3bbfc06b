#include "battle/hud/buttons/HoldConfirmationEffect.h"

#include "battle/flow/heroes/HeroBattle.h"
#include "battle/flow/input/BattleInputManager.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/ui/UiImage.h"
#include "presentation/audio/Sound.h"

namespace quib {

REGISTER_COMPONENT(HoldConfirmationEffect)

void HoldConfirmationEffect::OnEnabled() {
    Get<UiImage>()->SetFillAmount(0);
    BattleInputManager* input = BattleInputManager::Main();
    if (!input) return;
    WhileEnabled(input->OnConfirmHoldBegin, &HoldConfirmationEffect::HoldBegan);
    WhileEnabled(input->OnConfirmHoldEnd, &HoldConfirmationEffect::HoldEnded);
}

void HoldConfirmationEffect::HoldBegan(float duration) {
    const HeroBattle& battle = HeroBattle::Current();
    if (battle.CurrentPhase() != Phase::PlayerPlanification) return;
    const ActionPatternType type = battle.heroes.PlayerCombination();
    Get<UiImage>()->SetColor(type == ActionPatternType::ComboAttack   ? comboAttackColor
                             : type == ActionPatternType::ComboAssist ? comboAssistColor
                                                                      : soloColor);
    filling.Stop();
    Start(Fill(duration), filling);
}

void HoldConfirmationEffect::HoldEnded(bool success) {
    if (success) Sound::Play(*this, endSound.Get());
    filling.Stop();
    Get<UiImage>()->SetFillAmount(0);
}

Routine HoldConfirmationEffect::Fill(float duration) {
    const Time& time = World::Current().time;
    const float start = time.Now(Clock::Unscaled);
    for (float passed = 0; passed < duration; passed = time.Now(Clock::Unscaled) - start) {
        Get<UiImage>()->SetFillAmount(passed / duration);
        co_await NextFrame();
    }
    Get<UiImage>()->SetFillAmount(0);
}

}  // namespace quib
