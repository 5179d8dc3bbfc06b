/*
 * Converts a mask with a single input type back to that type.
 */
#include "game/catalog/InputType.h"

#include <stdexcept>
#include <string>

namespace quib {

InputType ToValue(InputTypeMask mask) {
    // Comparing with ToFlag keeps both directions consistent: 4 gives MouseAndKeyboard, None gives
    // Undefined, and 3 or All throws.
    for (InputType type :
         {InputType::Undefined, InputType::Touch, InputType::Gamepad, InputType::MouseAndKeyboard})
        if (ToFlag(type) == mask) return type;
    throw std::invalid_argument("InputTypeMask.ToValue: Only single flags can be converted (got " +
                                std::to_string(int(mask)) + ")");
}

}  // namespace quib
