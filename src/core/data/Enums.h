#pragma once

#include "core/Engine.h"
#include "engine/fields/Enums.h"

namespace quib {

/// Whether it is one of the named values of its enumeration, not some other number from a file or several
/// flags.
template <class Enum>
bool IsDefined(Enum value) {
    return !NameOf(value).empty();
}

}  // namespace quib
