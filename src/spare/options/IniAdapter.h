#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "options/OptionStore.h"

/// Build options in a text format:
///
///     # comments begin with this, or with //
///     Stats = yes
///     Quality[High].Shadows = 2
///
/// Brackets hold the name of a variant. Ambiguous values and variants are quoted, with \n for a new line, and
/// a backslash before quotes and backslashes.
namespace quib::IniAdapter {

/// Writes all options that have a value, one per line.
std::string Save(const std::vector<OptionNode>& store);
/// Adds or replaces options in the store. Invalid lines are logged and skipped.
void Load(std::vector<OptionNode>& store, std::string_view text);

/// Converts "Quality[High].Shadows" to the RuntimeProfile's path "Quality:High/Shadows". Null if the name is
/// invalid.
std::optional<std::string> NameToPath(std::string_view name);
/// The text after the "=". Null if the line is invalid.
std::optional<std::string> GetValue(std::string_view line);

}  // namespace quib::IniAdapter
