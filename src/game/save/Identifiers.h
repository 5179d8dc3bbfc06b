#pragma once

#include <algorithm>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "game/save/GameSave.h"

/// Helpers for the lists in a saved game.
namespace quib {

using Identifiers = GameSave::Identifiers;

inline bool IsAll(const Identifiers& list) {
    return list.size() == 1 && list[0] == GameSave::All;
}

inline bool Lists(const Identifiers& list, std::string_view id) {
    return std::ranges::find(list, id) != list.end();
}

/// Also true if the list is "All".
inline bool Holds(const Identifiers& list, std::string_view id) {
    return IsAll(list) || Lists(list, id);
}

inline bool HoldsEach(const Identifiers& list, std::span<const std::string_view> ids) {
    return !list.empty() && std::ranges::all_of(ids, [&](std::string_view id) { return Holds(list, id); });
}

}  // namespace quib
