#pragma once

#include <algorithm>
#include <boost/describe/enum.hpp>
#include <string>
#include <vector>

#include "core/data/Enums.h"

/// Lists of what an enumeration consists of: the one with the smallest number comes first, those below 0
/// last.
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

/// The values that lie wholly inside the mask, including those for several flags, and for none.
template <class Enum>
std::vector<Enum> GetFlags(Enum mask) {
    std::vector<Enum> flags = GetValues<Enum>();
    std::erase_if(flags, [&](Enum flag) { return int64_t(flag) & ~int64_t(mask); });
    return flags;
}

/// The single bits of a mask, except the one of the sign.
inline std::vector<int> FlagsEnumerator(int mask) {
    std::vector<int> bits;
    for (int i = 0; i < 31; ++i)
        if (mask >> i & 1) bits.push_back(1 << i);
    return bits;
}

/// Its single bits that have a name.
template <class Enum>
requires std::is_enum_v<Enum> std::vector<Enum> FlagsEnumerator(Enum mask) {
    std::vector<Enum> flags;
    for (int bit : FlagsEnumerator(int(mask)))
        if (IsDefined(Enum(bit))) flags.push_back(Enum(bit));
    return flags;
}

/// What is required of something that is true or false.
enum class Condition { Whatever, MustHave, MustNotHave };
BOOST_DESCRIBE_ENUM(Condition, Whatever, MustHave, MustNotHave)

inline bool Allows(Condition condition, bool state) {
    if (condition == Condition::Whatever) return true;
    return condition == (state ? Condition::MustHave : Condition::MustNotHave);
}

}  // namespace quib
