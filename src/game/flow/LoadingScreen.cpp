/*
 * Reaches the loading screen through the game manager, so none is found without one.
 */
#include "game/flow/LoadingScreen.h"

#include "game/flow/GameManager.h"

namespace quib {

LoadingScreen* LoadingScreen::Main() {
    const GameManager* game = GameManager::Instance();
    return game ? game->Screen() : nullptr;
}

}  // namespace quib
