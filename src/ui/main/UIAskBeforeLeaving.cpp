/*
 * Makes a button ask for confirmation during a battle. The first press shows the question and is
 * refused; a later one passes once the reaction time is over. Outside a battle each press passes
 * at once.
 */
#include "ui/main/UIAskBeforeLeaving.h"

#include <utility>

#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"
#include "game/flow/GameManager.h"

namespace quib {

REGISTER_COMPONENT(UIAskBeforeLeaving)

void UIAskBeforeLeaving::OnEnabled() {
    TakeBack();
}

/// A double click doesn't answer a question that nobody has read.
bool UIAskBeforeLeaving::MayPress() {
    const GameManager* game = GameManager::Instance();
    if (!game || game->CurrentState() != GameState::Battle) return true;
    const double now = World::Current().time.Exact(Clock::Unscaled);
    // A press that comes too early is refused but doesn't restart the waiting time.
    if (std::exchange(hasAsked, true)) return now - askedAt > reactionTime;
    askedAt = now;
    // Only one button under the same parent asks at a time.
    for (auto* other : Owner().Parent()->AllInChildren<UIAskBeforeLeaving>())
        if (other != this) other->TakeBack();
    ShowQuestion(true);
    return false;
}

void UIAskBeforeLeaving::TakeBack() {
    hasAsked = false;
    ShowQuestion(false);
}

void UIAskBeforeLeaving::ShowQuestion(bool value) {
    if (question) question->SetActive(value);
    for (const Ref<Object>& other : hiddenWhileAsking)
        if (other) other->SetActive(!value);
    if (label) label->SetKey(value ? sure : usual);
}

}  // namespace quib
