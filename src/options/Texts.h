#pragma once

#include <string_view>

#include "core/Engine.h"

namespace quib {

/// Only for ASCII letters.
bool EqualsIgnoreCase(std::string_view one, std::string_view other);

/// Returns a negative number, 0 or a positive number. Compares numbers by value, so "a2" comes before "a10".
int CompareNaturally(std::string_view one, std::string_view other);

std::string_view Trimmed(std::string_view text);

}  // namespace quib
