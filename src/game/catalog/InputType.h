#pragma once

#include <boost/describe/enum.hpp>

#include "core/data/Flags.h"

namespace quib {

/// The kind of device the player uses.
enum class InputType { Undefined = 0, Touch = 1, Gamepad = 2, MouseAndKeyboard = 3 };
BOOST_DESCRIBE_ENUM(InputType, Undefined, Touch, Gamepad, MouseAndKeyboard)

/// A set of input types.
enum class InputTypeMask { None = 0, Touch = 1, Gamepad = 2, MouseAndKeyboard = 4, All = -1 };
BOOST_DESCRIBE_ENUM(InputTypeMask, None, Touch, Gamepad, MouseAndKeyboard, All)
constexpr void IsSetOfFlags(InputTypeMask) {}

constexpr InputTypeMask ToFlag(InputType type) {
    return type == InputType::Undefined ? InputTypeMask::None : InputTypeMask(1 << (int(type) - 1));
}
/// Throws if the mask contains several.
InputType ToValue(InputTypeMask mask);

}  // namespace quib
