#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "options/OptionStore.h"

/// The options of a build as lines that people can write:
///
///     # comments begin with this, or with //
///     Stats = yes
///     Quality[High].Shadows = 2
///
/// What stands in brackets tells variants apart. A value or a variant that would be misread stands in quotes,
/// with \n for a new line and a backslash before quotes and backslashes.
namespace quib::IniAdapter {

/// Writes the options that have a value, one a line.
std::string Save(const std::vector<OptionNode>& store);
/// Adds to the store, or changes it. Lines that can't be read are logged and passed over.
void Load(std::vector<OptionNode>& store, std::string_view text);

/// "Quality[High].Shadows" is "Quality:High/Shadows" to the RuntimeProfile. None if it is no name.
std::optional<std::string> NameToPath(std::string_view name);
/// What stands behind the "=". None if it is no such line.
std::optional<std::string> GetValue(std::string_view line);

}  // namespace quib::IniAdapter
