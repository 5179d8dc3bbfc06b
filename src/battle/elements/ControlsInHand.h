#pragma once

#include "game/catalog/DialogueReference.h"
#include "input/AsTaught.h"

namespace quib {

/// For which controls the level explains itself: those that the player has chosen, or else uses.
inline InputType ControlsInHand() {
    const InputManager* input = InputManager::Main();
    if (!input) return InputType::Undefined;
    const InputType chosen = input->TutorialInputType();
    return chosen != InputType::Undefined ? chosen : input->CurrentInputType();
}

/// For which it does so in words and pictures.
inline InputType ControlsTaught() {
    return AsTaught(ControlsInHand());
}

}  // namespace quib
