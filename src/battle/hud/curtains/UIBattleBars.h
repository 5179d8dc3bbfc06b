#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/ui/UiImage.h"
#include "tween/Easing.h"

namespace quib {

class RumblePattern;
struct TweenEventArgs;
enum class Phase;

/// The curtain above and below the battle. It closes while the player holds to end the turn, in the colour of
/// the heroes' attack, and opens when it is his turn again. In the monsters' turn, somebody peeps out from
/// behind it.
class UIBattleBars : public UiComponent {
protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    void PhaseChanged(Phase from, Phase to);
    void HoldBegan(float duration);
    void HoldEnded(bool success);
    Color CurrentColor() const;
    void Show(float seconds);
    void Hide();
    void Move(float seconds);
    void Rest(const TweenEventArgs&);
    void Dim(float alpha, float seconds);

    Ref<UiImage> barTop, barBottom;
    Ref<UiImage> screenCenter;
    float screenCenterAlpha = 0.25f;
    float topHeight = 0, bottomHeight = 0;  // their visible height, in units
    EasingType easing = EasingType::Quadratic;
    float confirmOvershoot = 0;  // how much further they come for a moment
    // Shares of the time in which they come, for their colours.
    float fadeInAmount = 1, holdColorAmount = 1, toBlackAmount = 1, holdBlackAmount = 1;
    Color defaultColor, soloAttackColor, comboAssistColor, comboAttackColor;
    float defaultAnimationTime = 0.5f;
    Ref<RumblePattern> soloLoopRumble, comboLoopRumble, abortRumble, confirmRumble;
    std::vector<Ref<UiImage>> eyes;
    Ref<Sprite> openEyes, closedEyes;

    bool barsVisible = false;

    BOOST_DESCRIBE_CLASS(UIBattleBars, (UiComponent), (), (),
                         (barTop, barBottom, screenCenter, screenCenterAlpha, topHeight, bottomHeight, easing,
                          confirmOvershoot, fadeInAmount, holdColorAmount, toBlackAmount, holdBlackAmount,
                          defaultColor, soloAttackColor, comboAssistColor, comboAttackColor,
                          defaultAnimationTime, soloLoopRumble, comboLoopRumble, abortRumble, confirmRumble,
                          eyes, openEyes, closedEyes))
};

}  // namespace quib
