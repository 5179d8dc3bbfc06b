/*
 * Holds the game's loading flag for the life of an object, and hides the world by setting the
 * camera's culling mask to 0.
 */
#include "game/flow/LoadInProgress.h"

#include "engine/drawing/Camera.h"
#include "game/flow/GameManager.h"

namespace quib {

LoadInProgress::LoadInProgress(GameManager& game) : game(game) {
    game.loader.SetIsLoading(true);
}

LoadInProgress::~LoadInProgress() {
    ShowWorld();
    game.loader.SetIsLoading(false);
    if (!hasArrived) game.mayBeStranded = true;
}

void LoadInProgress::HideWorld() {
    if (!game.camera) return;
    cullingMask = std::exchange(game.camera->cullingMask, 0);
    isWorldHidden = true;
}

// Clears the flag as it reads it, so the destructor's call after an explicit one changes nothing.
void LoadInProgress::ShowWorld() {
    if (std::exchange(isWorldHidden, false) && game.camera) game.camera->cullingMask = cullingMask;
}

}  // namespace quib
