#pragma once

#include "core/Engine.h"
#include "engine/ui/UiText.h"

namespace engine {
class UiImage;
}

namespace quib {

class PlayerElement;

/// Shows how many steps the selected hero has left, and beside it, smaller, those of the other hero. Once a
/// hero has used up his own, shows what is left in the shared reserve. Hidden during the monsters' turn.
class UIMovementDisplay : public UiComponent {
protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    struct Steps {
        int remaining, bonus;
    };

    void StepsMissing(PlayerElement&);
    void HeroIsLocked(PlayerElement&);
    Steps Write(UiText& text, const PlayerElement& hero) const;
    void ShowOther(const PlayerElement* hero);

    Ref<UiText> label;
    Ref<Object> boot;  // hops with each step
    Ref<UiImage> otherHead;
    Ref<UiText> otherLabel;  // the other hero's steps
    Color originalColor, bonusStepColor, noStepColor;

    int lastRemaining = 0;
    int lastBonus = 0;

    BOOST_DESCRIBE_CLASS(UIMovementDisplay, (UiComponent), (), (),
                         (label, boot, otherHead, otherLabel, originalColor, bonusStepColor, noStepColor))
};

}  // namespace quib
