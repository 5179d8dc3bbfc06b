#pragma once

#include <boost/describe/class.hpp>
#include <compare>
#include <string>
#include <string_view>

#include "core/Engine.h"

namespace quib {

/// Which state of the game this is.
struct Version {
    int major = 0;
    int minor = 0;
    int patch = 0;
    int build = 0;
    // Where it was made from. They don't count when versions are compared.
    std::string commit;
    std::string branch;

    /// The game's own version. All 0 until a scene with a VersionContainer is there.
    static Version& ProjectVersion();

    /// Reads one to four numbers: "1.2". All 0, and an error, for anything else.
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
