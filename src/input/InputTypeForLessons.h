#pragma once

#include "input/InputManager.h"

namespace quib {

/// The input type that lessons should teach. Players with a mouse drag and tap as on a touchscreen, so they
/// get the lessons for touch until they use keys.
inline InputType InputTypeForLessons(InputType type) {
    const InputManager* input = InputManager::Main();
    const bool hasKeys = input && input->PrefersKeys();
    return type == InputType::MouseAndKeyboard && !hasKeys ? InputType::Touch : type;
}

}  // namespace quib
