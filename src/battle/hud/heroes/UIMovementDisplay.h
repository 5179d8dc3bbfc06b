#pragma once

#include "core/Engine.h"
#include "engine/ui/UiText.h"

namespace engine {
class UiImage;
}

namespace quib {

class PlayerElement;

/// How many steps the hero the player commands has left, and in small the other one. Once a hero has none of
/// his own, it is how many are left in the reserve. The monsters' turn needs no steps.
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
    Ref<UiText> otherLabel;  // beside it
    Color originalColor, bonusStepColor, noStepColor;

    int lastRemaining = 0;
    int lastBonus = 0;

    BOOST_DESCRIBE_CLASS(UIMovementDisplay, (UiComponent), (), (),
                         (label, boot, otherHead, otherLabel, originalColor, bonusStepColor, noStepColor))
};

}  // namespace quib
