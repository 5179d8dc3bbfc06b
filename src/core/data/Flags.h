#pragma once

#include <type_traits>

#include "core/Engine.h"

namespace quib {

/// Lets an enumeration be a set of flags. Data may then also write it as a list of names:
///
///     enum class Wall { None = 0, North = 1, East = 2, All = -1 };
///     constexpr void IsSetOfFlags(Wall) {}
///
///     if (HasAny(cell.walls, Wall::North | Wall::East)) ...
template <class Enum>
concept SetOfFlags = std::is_enum_v<Enum> && requires(Enum value) { IsSetOfFlags(value); };

template <SetOfFlags Enum>
constexpr Enum operator|(Enum one, Enum other) {
    return Enum(int(one) | int(other));
}

template <SetOfFlags Enum>
constexpr Enum operator&(Enum one, Enum other) {
    return Enum(int(one) & int(other));
}

template <SetOfFlags Enum>
constexpr Enum operator~(Enum flags) {
    return Enum(~int(flags));
}

template <SetOfFlags Enum>
constexpr bool HasAny(Enum value, Enum flags) {
    return int(value & flags) != 0;
}

}  // namespace quib
