#pragma once

#include "input/InputManager.h"

namespace quib {

/// The controls that lessons teach for these. Mouse players drag and tap as with a finger, and are taught
/// that.
inline InputType AsTaught(InputType type) {
    const InputManager* input = InputManager::Main();
    const bool hasKeys = input && input->SteersWithKeys();
    return type == InputType::MouseAndKeyboard && !hasKeys ? InputType::Touch : type;
}

}  // namespace quib
