#include "game/flow/LoadingScreen.h"

#include "game/flow/GameManager.h"

namespace quib {

LoadingScreen* LoadingScreen::Current() {
    const GameManager* game = GameManager::Instance();
    return game ? game->Screen() : nullptr;
}

}  // namespace quib
