#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// Files of the player: they are written whole or not at all, whenever the machine stops.
///
/// Puts this text in the place of the old one, which stays beside it with ".previous" at its name's end.
/// False, and a logged error, if it can't be done; then all stays as it is.
bool WriteWholeFile(const std::string& path, std::string_view text);

/// The same for any thread: says what went wrong, or nothing.
std::string TryWriteWholeFile(const std::string& path, std::string_view text);

/// Nothing if there is none or it can't be read.
std::optional<std::string> ReadWholeFile(const std::string& path);

}  // namespace engine
