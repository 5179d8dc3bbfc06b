#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// The player's files. They are written whole or not at all, even if the power fails.
///
/// Replaces the file's text and keeps the old file beside it, with ".previous" added to its name. On failure
/// it logs an error, returns false and leaves the file as it was.
bool WriteFileAtomically(const std::string& path, std::string_view text);

/// Changes each time the file is written.
struct FileVersion {
    uint64_t number = 0;  // 0 if there is no file
    int64_t seconds = 0, nanoseconds = 0;

    bool operator==(const FileVersion&) const = default;
};
FileVersion VersionOfFile(const std::string& path);

/// Like WriteFileAtomically, but for any thread. Returns what went wrong, or an empty text.
///
/// Pass the last version you know, and you never overwrite what another running game has written since:
/// nothing is written then, and `known` stays. Otherwise `known` becomes the new version.
std::string TryWriteFileAtomically(const std::string& path, std::string_view text,
                                   FileVersion* known = nullptr);

/// Nullopt if the file is missing or unreadable.
std::optional<std::string> ReadWholeFile(const std::string& path);

}  // namespace engine
