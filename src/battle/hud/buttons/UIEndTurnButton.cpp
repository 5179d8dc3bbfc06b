#include "battle/hud/buttons/UIEndTurnButton.h"

#include "battle/flow/Battleground.h"
#include "battle/flow/input/BattleInputManager.h"
#include "battle/hud/buttons/BattleUI.h"
#include "engine/data/Describe.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(UIEndTurnButton)

void UIEndTurnButton::OnEnabled() {
    BattleButton::OnEnabled();
    WhileEnabled(Battle().OnPhaseChanged, &UIEndTurnButton::PhaseChanged);
    if (auto* input = BattleInputManager::Main())
        WhileEnabled(input->OnConfirmHoldEnd, &UIEndTurnButton::HoldEnded);
    PhaseChanged(Phase::Other, Battle().CurrentPhase());
}

void UIEndTurnButton::PhaseChanged(Phase, Phase to) {
    if (!hourglass || to != Phase::PlayerPlanification) return;
    Animate::FromTo(*hourglass, 0.6f, "localEulerAngles", glm::vec3(0, 0, 179), glm::vec3(0))
        .Timing(TweenTiming::Menu)
        .Ease(EasingType::Back, EasingDirection::Out);
}

bool UIEndTurnButton::CanBeUsed() const {
    const Battleground& battle = Battleground::Current();
    return battle.CurrentPhase() == Phase::PlayerPlanification &&
           battle.activeElements.Has(BattleUIElements::EndTurn);
}

bool UIEndTurnButton::LooksUsable() const {
    return CanBeUsed() || Battle().CurrentPhase() <= Phase::LevelStart;
}

void UIEndTurnButton::OnFrame() {
    BattleButton::OnFrame();
    if (!CanBeUsed()) Abort();
}

void UIEndTurnButton::OnPointerDown(const PointerEvent& event) {
    BattleButton::OnPointerDown(event);
    if (isHeld || event.button != PointerButton::Left || !CanBeUsed()) return;
    isHeld = true;
    if (auto* input = BattleInputManager::Main()) input->TriggerConfirmHoldBegin(pointerHoldTime);
    Start(Hold(), holding);
}

/// The key or the button was released too soon.
void UIEndTurnButton::HoldEnded(bool success) {
    if (!success && CanBeUsed()) Refuse("HoldIt");
}

std::string UIEndTurnButton::WhyNot() const {
    return BattleUI::WhyNotNow();
}

Routine UIEndTurnButton::Hold() {
    co_await Wait::ForSeconds(pointerHoldTime);
    End(true);
    Battleground::Current().EndPlayerMovement();
}

void UIEndTurnButton::Abort() {
    if (!isHeld) return;
    holding.Stop();
    End(false);
}

void UIEndTurnButton::End(bool success) {
    isHeld = false;
    if (auto* input = BattleInputManager::Main()) input->TriggerConfirmHoldEnd(success);
}

void UIEndTurnButton::OnDisabled() {
    Abort();
    BattleButton::OnDisabled();
}

}  // namespace quib
