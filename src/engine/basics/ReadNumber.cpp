/*
 * Parses a number with from_chars, which neither skips leading spaces nor depends on the locale.
 */
#include "engine/basics/ReadNumber.h"

#include <charconv>
#include <cmath>
#include <cstdint>

namespace engine {

template <class Number>
std::optional<Number> ReadNumber(std::string_view text) {
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // "12px" leaves a rest and is refused. For float and double, from_chars accepts "inf" and
    // "nan", so these need a check of their own.
    if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(double(number)))
        return std::nullopt;
    return number;
}

template std::optional<int> ReadNumber<int>(std::string_view);
template std::optional<uint64_t> ReadNumber<uint64_t>(std::string_view);
template std::optional<float> ReadNumber<float>(std::string_view);
template std::optional<double> ReadNumber<double>(std::string_view);

}  // namespace engine
