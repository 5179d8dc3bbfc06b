#pragma once

#include "engine/input/Devices.h"
#include "input/InputManager.h"

namespace quib {

/// As what lessons treat these controls. Whoever plays with the mouse drags and taps as with a finger, and is
/// taught so. Keys are for those who press them.
inline InputType AsTaught(InputType type) {
    const InputManager* input = InputManager::Main();
    const Device* last = input ? input->CurrentDevice() : nullptr;
    const bool hasKeys = last && last->Kind() == DeviceKind::Keyboard;
    return type == InputType::MouseAndKeyboard && !hasKeys ? InputType::Touch : type;
}

}  // namespace quib
