#pragma once

#include <string_view>

namespace quib {

/// For names that people write by hand: small and capital letters are the same.
bool IsSameName(std::string_view one, std::string_view other);

}  // namespace quib
