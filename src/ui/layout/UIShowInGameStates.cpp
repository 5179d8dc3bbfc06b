/*
 * Looks up the game's current state in a list, where the first match decides, and uses a default
 * for states that aren't listed. Each state change applies the rule again.
 */
#include "ui/layout/UIShowInGameStates.h"

#include <algorithm>

#include "engine/data/Describe.h"
#include "game/flow/GameManager.h"

namespace quib {

REGISTER_COMPONENT(UIShowInGameStates)

void UIShowInGameStates::Listen() {
    if (GameManager* game = GameManager::Instance())
        WhileEnabled(game->OnStateChanged, &UIShowInGameStates::StateChanged);
}

bool UIShowInGameStates::IsShown() const {
    const GameManager* game = GameManager::Instance();
    // Without a game manager, an entry for Unknown can decide.
    const GameState now = game ? game->CurrentState() : GameState::Unknown;
    const auto found = std::ranges::find(gameStates, now, &StateCondition::gameState);
    return found == gameStates.end() ? showInOtherStates : found->show;
}

}  // namespace quib
