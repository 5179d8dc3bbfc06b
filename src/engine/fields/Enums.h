#pragma once

#include <boost/describe/enumerators.hpp>
#include <boost/mp11/algorithm.hpp>

#include "engine/fields/Field.h"

namespace engine {

/// The names and values of a described enumeration, in the order of their declaration.
template <class Enum>
const std::vector<EnumValue>& ValuesOf() {
    static const std::vector<EnumValue> values = [] {
        std::vector<EnumValue> all;
        boost::mp11::mp_for_each<boost::describe::describe_enumerators<Enum>>(
            [&](auto one) { all.push_back({one.name, int64_t(one.value)}); });
        return all;
    }();
    return values;
}

/// Empty if the value has no name.
template <class Enum>
std::string_view NameOf(Enum value) {
    for (const EnumValue& one : ValuesOf<Enum>())
        if (one.value == int64_t(value)) return one.name;
    return {};
}

}  // namespace engine
