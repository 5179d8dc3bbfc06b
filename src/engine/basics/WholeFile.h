#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// Files of the player: they are written whole or not at all, whenever the machine stops.
///
/// Puts this text in the place of the old one, which stays beside it with ".previous" at its name's end.
/// False, and a logged error, if it can't be done; then all stays as it is.
bool WriteWholeFile(const std::string& path, std::string_view text);

/// Changes each time the file is written.
struct FileVersion {
    uint64_t number = 0;  // 0: there is no file
    int64_t seconds = 0, nanoseconds = 0;

    bool operator==(const FileVersion&) const = default;
};
FileVersion VersionOfFile(const std::string& path);

/// The same for any thread: says what went wrong, or nothing.
///
/// With the version that we know, another game can't lose what it has written: if there is a newer one by now,
/// nothing is written, and `known` stays. Otherwise it is the new one.
std::string TryWriteWholeFile(const std::string& path, std::string_view text, FileVersion* known = nullptr);

/// Nothing if there is none or it can't be read.
std::optional<std::string> ReadWholeFile(const std::string& path);

}  // namespace engine
