#pragma once

#include <string_view>

#include "core/Engine.h"

namespace quib {

bool EqualsIgnoringCase(std::string_view one, std::string_view other);

/// Below 0, 0 or above 0. Numbers inside count as such: "a2" comes before "a10".
int CompareNaturally(std::string_view one, std::string_view other);

std::string_view Trimmed(std::string_view text);

}  // namespace quib
