#pragma once

#include <optional>
#include <string_view>

namespace engine {

/// The number that a text is, from its first to its last character. None if it is anything else, or infinite.
/// For int, uint64_t, float and double.
template <class Number>
std::optional<Number> ReadNumber(std::string_view text);

}  // namespace engine
