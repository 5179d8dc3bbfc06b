#pragma once

#include "game/catalog/DialogueReference.h"
#include "input/InputManager.h"

namespace quib {

/// For which controls the level explains itself.
inline InputType ControlsInHand() {
    const InputManager* input = InputManager::Main();
    return input ? input->TutorialInputType() : InputType::Undefined;
}

}  // namespace quib
