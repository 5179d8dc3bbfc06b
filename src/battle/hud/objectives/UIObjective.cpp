/*
 * Compares the state of one objective with what its row showed last, and animates the difference.
 * The queries tell what the next ShowChanges will bring; that routine then records the state, so
 * they have to be asked before it runs. Without an element they answer false and the routine ends
 * at once.
 */
#include "battle/hud/objectives/UIObjective.h"

#include "battle/elements/objectives/ObjectiveElement.h"
#include "engine/data/Describe.h"
#include "engine/ui/CanvasGroup.h"
#include "presentation/audio/Sound.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(UIObjective)

/// Prepares the tick here, as it may come before the note has ever been shown.
void UIObjective::SetElement(ObjectiveElement& value) {
    Animate::EnableAccess<&UiImage::FillAmount, &UiImage::SetFillAmount>("fillAmount");
    element = &value;
    Get<CanvasGroup>()->SetAlpha(0);
    UpdateText();
}

void UIObjective::UpdateText() {
    if (element && element->IsShownInUI()) description->SetText(element->Description());
}

bool UIObjective::IsNewlyActive() const {
    return element && !wasActive && HasAny(element->State(), ObjectiveState::Active);
}

bool UIObjective::WillBeTicked() const {
    return element && !isTicked && HasAny(element->State(), ObjectiveState::Reached);
}

Routine UIObjective::ShowChanges() {
    if (!element) co_return;
    const ObjectiveState state = element->State();
    // Recorded on each run, so an objective that becomes inactive and then active again counts as
    // new again.
    wasActive = HasAny(state, ObjectiveState::Active);
    cleared->SetActive(HasAny(state, ObjectiveState::Cleared));
    description->SetColor(wasActive ? activeColor : otherColor);
    // Kept for the comparison below. If UpdateText has already replaced the text after a change of
    // language, both are equal and nothing bounces.
    const std::string before = description->Text();
    UpdateText();
    if (!std::exchange(hasBeenShown, true)) {
        Animate::To(*Get<CanvasGroup>(), 0.2f, "alpha", 1.0f).Timing(TweenTiming::Menu);
        co_await Wait::ForSeconds(0.2);
    } else if (before != description->Text()) {
        Animate::FromTo(description->Owner(), 0.3f, "localScale", glm::vec3(1.2f), glm::vec3(1))
            .Ease(EasingType::Back, EasingDirection::Out);
        co_await Wait::ForSeconds(0.3);
    }
    // Nothing sets isTicked back, so sound and tick come once per row.
    if (!WillBeTicked()) co_return;
    isTicked = true;
    Sound::Play(*this, reachedSound.Get());
    Animate::To(*reached, 0.35f, "fillAmount", 1.0f).Ease(EasingType::Quadratic, EasingDirection::In);
    co_await Wait::ForSeconds(0.5);
}

}  // namespace quib
