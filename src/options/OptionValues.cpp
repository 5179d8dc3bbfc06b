/*
 * Converts option values to and from text. Toggles and numbers parse leniently, falling back to
 * false or the default, while ParseEnum reports failure to its caller.
 */
#include "options/OptionValues.h"

#include <algorithm>
#include <charconv>

#include "engine/basics/ReadNumber.h"
#include "engine/log/Log.h"
#include "engine/log/TypeName.h"
#include "options/Texts.h"

namespace quib {

bool OptionToggle::Parse(std::string_view text) const {
    static constexpr std::string_view trueTexts[] = {"yes", "true", "y", "1"};
    return std::any_of(std::begin(trueTexts), std::end(trueTexts),
                       [text](std::string_view one) { return EqualsIgnoreCase(text, one); });
}

template <class Number>
std::string OptionNumber<Number>::Save() const {
    char text[32];
    // to_chars ignores the locale and writes no terminator, so the string is built from the
    // returned end.
    return std::string(text, std::to_chars(text, std::end(text), this->value).ptr);
}

template <class Number>
Number OptionNumber<Number>::Parse(std::string_view text) const {
    text = Trimmed(text);
    if (text.starts_with('+')) text.remove_prefix(1);
    const std::optional<Number> parsed = ReadNumber<Number>(text);
    if (!parsed) return this->defaultValue;
    // With limits of 0 and 10, 15 becomes 10 and -3 becomes 0. The default returned above is not
    // limited.
    return minValue && maxValue ? std::max(*minValue, std::min(*parsed, *maxValue)) : *parsed;
}

// The member templates are defined in this .cpp file, so another number type needs its own line
// here.
template class OptionNumber<int>;
template class OptionNumber<float>;

std::optional<int64_t> ParseEnum(std::string_view text, const std::vector<EnumValue>& values) {
    int64_t parsed = 0;
    while (true) {
        const size_t comma = std::min(text.find(','), text.size());
        const std::string_view name = Trimmed(text.substr(0, comma));
        const auto named = std::find_if(values.begin(), values.end(), [name](const EnumValue& one) {
            return EqualsIgnoreCase(name, one.name);
        });
        // One unknown name rejects the whole text. With Fire as 1 and Ice as 2, "Fire, Ice" gives
        // 3.
        if (named == values.end()) return std::nullopt;
        parsed |= named->value;
        if (comma == text.size()) return parsed;
        text.remove_prefix(comma + 1);
    }
}

std::string SaveEnum(int64_t value, const std::vector<EnumValue>& values) {
    std::string names;
    for (const EnumValue& one : values) {
        // An exact match wins over names collected so far: 3 is saved as "Fire, Ice", unless a
        // value of 3 has its own name. Bits without a name are dropped.
        if (one.value == value) return one.name;
        if (!one.value || (value & one.value) != one.value) continue;
        if (!names.empty()) names += ", ";
        names += one.name;
    }
    return names;
}

void ReportUnknownEnum(const std::type_info& type, std::string_view text) {
    LogError("Failed to parse enum value of {0}: {1}", TypeName(type), text);
}

}  // namespace quib
