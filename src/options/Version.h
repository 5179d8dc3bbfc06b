#pragma once

#include <boost/describe/class.hpp>
#include <compare>
#include <string>
#include <string_view>

#include "core/Engine.h"

namespace quib {

/// A version number of the game.
struct Version {
    int major = 0;
    int minor = 0;
    int patch = 0;
    int build = 0;
    // The source it was built from. Ignored in comparisons.
    std::string commit;
    std::string branch;

    /// The game's own version. All 0 until a VersionContainer is loaded.
    static Version& ProjectVersion();

    /// Parses one to four numbers, such as "1.2". For anything else, sets `error` and returns all 0.
    static Version Parse(std::string_view text, std::string* error = nullptr);

    bool IsDefined() const { return major >= 0 && minor >= 0 && patch >= 0 && (major || minor || patch); }

    std::string MajorMinor() const;            // 1.2
    std::string MajorMinorPatch() const;       // 1.2.3
    std::string MajorMinorPatchBuild() const;  // 1.2.3+4
    std::string ToString() const;              // 1.2.3 (4)

    std::strong_ordering operator<=>(const Version& other) const;
    bool operator==(const Version& other) const { return *this <=> other == 0; }

    BOOST_DESCRIBE_CLASS(Version, (), (major, minor, patch, build, commit, branch), (), ())
};

}  // namespace quib
