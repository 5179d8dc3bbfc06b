/*
 * Queues texts with their pictures and lets a single routine show them in turn. Say starts it only
 * if it isn't running, as its loop also picks up what is added meanwhile.
 */
#include "battle/hud/objectives/UIObjectivePopup.h"

#include "battle/elements/objectives/ObjectiveElement.h"
#include "battle/hud/ComesAndGoes.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UIObjectivePopup)

void UIObjectivePopup::Say(const ObjectiveElement& objective, bool isReached) {
    const bool isExtra = HasAny(objective.State(), ObjectiveState::Optional);
    words.push_back({objective.Description(),
                     isExtra ? (isReached ? extraReached : extra) : (isReached ? goalReached : goal)});
    if (!showing.IsRunning()) Start(Show(), showing);
}

void UIObjectivePopup::OnEnabled() {
    // Takes up what was still queued. A text leaves the queue before it is shown, so one that was
    // cut off isn't repeated.
    if (!words.empty()) Start(Show(), showing);
}

/// Nobody would take it away any more.
void UIObjectivePopup::OnDisabled() {
    if (label) label->SetActive(false);
}

Routine UIObjectivePopup::Show() {
    while (!words.empty()) {
        text->SetText(words.front().text);
        picture->SetSprite(words.front().picture);
        words.erase(words.begin());
        ComesAndGoes::Show(*label, true);
        co_await Seconds(seconds);
        ComesAndGoes::Show(*label, false);
        // The next text would otherwise replace this one while it is still leaving.
        co_await While([this] { return label->IsActive(); });
    }
}

}  // namespace quib
