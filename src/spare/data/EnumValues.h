#pragma once

#include <algorithm>
#include <boost/describe/enum.hpp>
#include <string>
#include <vector>

#include "core/data/Enums.h"

/// Lists the values of an enumeration, in order; negative ones come last.
namespace quib {

template <class Enum>
std::vector<Enum> GetValues() {
    std::vector<Enum> values;
    for (const EnumValue& one : ValuesOf<Enum>())
        values.push_back(Enum(one.value));
    std::ranges::stable_sort(values, {}, [](Enum value) { return uint64_t(value); });
    return values;
}

template <class Enum>
std::vector<std::string> GetNames() {
    std::vector<std::string> names;
    for (Enum value : GetValues<Enum>())
        names.emplace_back(NameOf(value));
    return names;
}

/// The values completely contained in the mask, including combinations of flags and 0.
template <class Enum>
std::vector<Enum> GetFlags(Enum mask) {
    std::vector<Enum> flags = GetValues<Enum>();
    std::erase_if(flags, [&](Enum flag) { return int64_t(flag) & ~int64_t(mask); });
    return flags;
}

/// The single bits of a mask, except the sign bit.
inline std::vector<int> FlagsEnumerator(int mask) {
    std::vector<int> bits;
    for (int i = 0; i < 31; ++i)
        if (mask >> i & 1) bits.push_back(1 << i);
    return bits;
}

/// The named single bits of a mask.
template <class Enum>
    requires std::is_enum_v<Enum>
std::vector<Enum> FlagsEnumerator(Enum mask) {
    std::vector<Enum> flags;
    for (int bit : FlagsEnumerator(int(mask)))
        if (IsDefined(Enum(bit))) flags.push_back(Enum(bit));
    return flags;
}

/// A requirement on a boolean.
enum class Condition { Whatever, MustHave, MustNotHave };
BOOST_DESCRIBE_ENUM(Condition, Whatever, MustHave, MustNotHave)

inline bool Allows(Condition condition, bool state) {
    if (condition == Condition::Whatever) return true;
    return condition == (state ? Condition::MustHave : Condition::MustNotHave);
}

}  // namespace quib
