#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/ui/UiImage.h"

namespace quib {

class RumblePattern;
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
    void Dim(float alpha, float seconds);

    Ref<UiImage> barTop, barBottom;
    Ref<UiImage> screenCenter;
    float screenCenterAlpha = 0.25f;
    float topHeight = 0, bottomHeight = 0;  // their visible height, in units
    Color defaultColor, soloAttackColor, comboAssistColor, comboAttackColor;
    float defaultAnimationTime = 0.5f;
    Ref<RumblePattern> soloLoopRumble, comboLoopRumble, abortRumble, confirmRumble;
    std::vector<Ref<UiImage>> eyes;
    Ref<Sprite> openEyes, closedEyes;

    bool barsVisible = false;

    BOOST_DESCRIBE_CLASS(UIBattleBars, (UiComponent), (), (),
                         (barTop, barBottom, screenCenter, screenCenterAlpha, topHeight, bottomHeight,
                          defaultColor, soloAttackColor, comboAssistColor, comboAttackColor,
                          defaultAnimationTime, soloLoopRumble, comboLoopRumble, abortRumble, confirmRumble,
                          eyes, openEyes, closedEyes))
};

}  // namespace quib
