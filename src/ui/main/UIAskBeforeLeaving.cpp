#include "ui/main/UIAskBeforeLeaving.h"

#include <utility>

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "game/flow/GameManager.h"

namespace quib {

REGISTER_COMPONENT(UIAskBeforeLeaving)

void UIAskBeforeLeaving::OnEnabled() {
    TakeBack();
}

bool UIAskBeforeLeaving::MayPress() {
    const GameManager* game = GameManager::Instance();
    if (!game || game->CurrentState() != GameState::Battle || std::exchange(hasAsked, true)) return true;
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
