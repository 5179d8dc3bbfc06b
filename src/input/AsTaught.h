#pragma once

#include "engine/input/Devices.h"
#include "input/InputManager.h"

namespace quib {

/// The controls that lessons teach for these. Mouse players drag and tap as with a finger, and are taught
/// that. Keys are for those who press them.
inline InputType AsTaught(InputType type) {
    const InputManager* input = InputManager::Main();
    const Device* last = input ? input->CurrentDevice() : nullptr;
    const bool hasKeys = last && last->Kind() == DeviceKind::Keyboard;
    return type == InputType::MouseAndKeyboard && !hasKeys ? InputType::Touch : type;
}

}  // namespace quib
