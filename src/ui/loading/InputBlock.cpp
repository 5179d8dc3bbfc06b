/*
 * Raises the loading screen with default settings on construction and lowers it on destruction,
 * unless a real load uses the screen.
 */
#include "ui/loading/InputBlock.h"

#include "game/flow/GameManager.h"
#include "game/flow/LoadingScreen.h"

namespace quib {

InputBlock::InputBlock() {
    LoadingScreen* found = LoadingScreen::Main();
    if (!found || found->IsUp()) return;
    screen = found;
    GameManager::Current().Start(found->FadeIn({}));
}

InputBlock::~InputBlock() {
    const bool isNeeded = screen && screen->IsUp();  // by a load that has begun meanwhile
    // Instance is checked first because the manager may already be gone.
    if (screen && !isNeeded && GameManager::Instance()) GameManager::Current().Start(screen->FadeOut({}));
}

}  // namespace quib
