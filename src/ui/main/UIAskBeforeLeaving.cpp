#include "ui/main/UIAskBeforeLeaving.h"

#include <utility>

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "game/flow/GameManager.h"

namespace quib {

REGISTER_COMPONENT(UIAskBeforeLeaving)

void UIAskBeforeLeaving::OnEnabled() {
    hasAsked = false;
    ShowQuestion(false);
}

bool UIAskBeforeLeaving::MayPress() {
    const GameManager* game = GameManager::Instance();
    if (!game || game->CurrentState() != GameState::Battle || std::exchange(hasAsked, true)) return true;
    ShowQuestion(true);
    return false;
}

void UIAskBeforeLeaving::ShowQuestion(bool value) {
    if (question) question->SetActive(value);
    if (label) label->SetKey(value ? sure : usual);
}

}  // namespace quib
