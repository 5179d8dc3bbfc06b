#pragma once

#include "core/Engine.h"
#include "engine/fields/Enums.h"

namespace quib {

/// It is one of the named values of its enumeration, and not some number from a file or several flags.
template <class Enum>
bool IsDefined(Enum value) {
    return !NameOf(value).empty();
}

}  // namespace quib
