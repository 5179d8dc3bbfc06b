#pragma once

#include "core/Engine.h"
#include "engine/ui/UiText.h"

namespace quib {

class PlayerElement;

/// How many steps the hero the player commands has left. Once he has none of his own, how many are left
/// in the reserve. The monsters' turn needs no steps.
class UIMovementDisplay : public UiComponent {
protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    void StepsMissing(PlayerElement&);
    void HeroIsLocked(PlayerElement&);

    Ref<UiText> label;
    Ref<Object> boot;  // hops with each step
    Color originalColor, bonusStepColor, noStepColor;

    int lastRemaining = 0;
    int lastBonus = 0;

    BOOST_DESCRIBE_CLASS(UIMovementDisplay, (UiComponent), (), (),
                         (label, boot, originalColor, bonusStepColor, noStepColor))
};

}  // namespace quib
