#pragma once

#include <optional>
#include <string_view>

namespace engine {

/// Parses the whole text as one number. Nullopt if it is anything else, or infinite.
/// For int, uint64_t, float and double.
template <class Number>
std::optional<Number> ReadNumber(std::string_view text);

}  // namespace engine
