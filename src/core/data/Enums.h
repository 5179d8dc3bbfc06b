#pragma once

#include "core/Engine.h"
#include "engine/fields/Enums.h"

namespace quib {

/// Whether the value has a name in its enumeration. False for other numbers from a file, and for several
/// flags.
template <class Enum>
bool IsDefined(Enum value) {
    return !NameOf(value).empty();
}

}  // namespace quib
