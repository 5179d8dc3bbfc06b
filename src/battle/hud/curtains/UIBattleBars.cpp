#include "battle/hud/curtains/UIBattleBars.h"

#include <cmath>

#include "battle/flow/heroes/HeroBattle.h"
#include "battle/flow/input/BattleInputManager.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "input/haptics/RumblePattern.h"
#include "tween/Animate.h"
#include "ui/layout/AnimatedVisibility.h"

namespace quib {

REGISTER_COMPONENT(UIBattleBars)

void UIBattleBars::OnEnabled() {
    WhileEnabled(Battle().OnPhaseChanged, &UIBattleBars::PhaseChanged);
    if (auto* input = BattleInputManager::Main()) {
        WhileEnabled(input->OnConfirmHoldBegin, &UIBattleBars::HoldBegan);
        WhileEnabled(input->OnConfirmHoldEnd, &UIBattleBars::HoldEnded);
    }
    barsVisible = false;
    Move(0);
    Dim(0, 0);
    PhaseChanged(Phase::Other, Battle().CurrentPhase());
}

void UIBattleBars::PhaseChanged(Phase, Phase to) {
    if (to == Phase::LevelEnd || to == Phase::Other) return;
    if (to == Phase::PlayerPlanification) return Hide();
    Show(defaultAnimationTime);
    if (to == Phase::Enemies)
        for (UiImage* bar : {barTop.Get(), barBottom.Get()})
            Animate::To(*bar, defaultAnimationTime, "color", CurrentColor()).Timing(TweenTiming::Menu);
}

Color UIBattleBars::CurrentColor() const {
    if (Battle().CurrentPhase() > Phase::PlayerResolution) return defaultColor;
    switch (HeroBattle::Current().heroes.PlayerCombination()) {
        case ActionPatternType::ComboAttack: return comboAttackColor;
        case ActionPatternType::ComboAssist: return comboAssistColor;
        default: return soloAttackColor;
    }
}

/// It comes in the colour of the attack, and is as usual when it has closed.
void UIBattleBars::Show(float seconds) {
    if (std::exchange(barsVisible, true)) return;
    const Color color = CurrentColor();
    const float all = fadeInAmount + holdColorAmount + toBlackAmount + holdBlackAmount;
    const float share = all > 0 ? seconds / all : 0;
    for (UiImage* bar : {barTop.Get(), barBottom.Get()}) {
        Animate::Stop(*bar);
        bar->SetColor(share > 0 ? color.WithA(0) : color);
        if (share <= 0) continue;
        Animate::To(*bar, share * fadeInAmount, "color", color).Timing(TweenTiming::Menu);
        Animate::To(*bar, share * toBlackAmount, "color", defaultColor)
            .Delay(share * (fadeInAmount + holdColorAmount))
            .Timing(TweenTiming::Menu);
    }
    Move(seconds);
}

void UIBattleBars::Hide() {
    if (std::exchange(barsVisible, false)) Move(defaultAnimationTime);
}

void UIBattleBars::Move(float seconds) {
    const float beyond = barsVisible ? confirmOvershoot : 0;
    auto move = [&](UiImage& bar, float height) {
        UiRect& rect = bar.Area();
        Animate::Stop(rect);
        if (seconds <= 0) return rect.SetAnchoredPosition({0, height});
        Animate::To(rect, seconds, "anchoredPosition", glm::vec2(0, height + (height < 0 ? -beyond : beyond)))
            .Timing(TweenTiming::Menu)
            .Ease(easing, EasingDirection::Out)
            .OnComplete(this, &UIBattleBars::Rest);
    };
    move(*barTop, barsVisible ? -topHeight : 0);
    move(*barBottom, barsVisible ? bottomHeight : 0);
}

/// After the overshoot.
void UIBattleBars::Rest(const TweenEventArgs& args) {
    if (args.completedBy != TweenCompletedBy::Complete) return;  // it turned round on its way
    barTop->Area().SetAnchoredPosition({0, barsVisible ? -topHeight : 0});
    barBottom->Area().SetAnchoredPosition({0, barsVisible ? bottomHeight : 0});
}

void UIBattleBars::Dim(float alpha, float seconds) {
    Color color = screenCenter->GetColor();
    color.a = alpha;
    Animate::Stop(*screenCenter);
    if (seconds <= 0) return screenCenter->SetColor(color);
    Animate::To(*screenCenter, seconds, "color", color).Timing(TweenTiming::Menu);
}

void UIBattleBars::HoldBegan(float duration) {
    Show(duration);
    Dim(screenCenterAlpha, duration);
    const bool isTogether = HeroBattle::Current().heroes.PlayerCombination() != ActionPatternType::Solo;
    Rumbler::Play((isTogether ? comboLoopRumble : soloLoopRumble).Get(), 1, 1, -1);
}

void UIBattleBars::HoldEnded(bool success) {
    Rumbler::Stop(soloLoopRumble.Get());
    Rumbler::Stop(comboLoopRumble.Get());
    Rumbler::Play((success ? confirmRumble : abortRumble).Get());
    Dim(0, defaultAnimationTime);
    if (!success) Hide();
}

/// One pair of eyes after the other blinks.
void UIBattleBars::OnFrame() {
    constexpr float secondsBetween = 1.7f, secondsClosed = 0.15f;
    const float now = World::Current().time.Now(Clock::Unscaled);
    const bool isClosed = std::fmod(now, secondsBetween) < secondsClosed;
    const bool isTheirTurn = barsVisible && Battle().CurrentPhase() == Phase::Enemies;
    for (size_t i = 0; i < eyes.size(); ++i) {
        AnimatedVisibility::Show(eyes[i]->Owner(), isTheirTurn);
        eyes[i]->SetSprite(isClosed && size_t(now / secondsBetween) % eyes.size() == i ? closedEyes
                                                                                       : openEyes);
    }
}

}  // namespace quib
