/*
 * Reads, prints and orders version numbers, and keeps the project's own version in the current
 * world. Parse cuts the text at dots and lets ParseNumber fill the fields from major to build.
 * ProjectVersion returns a reference, so assigning to the result sets the version for the whole
 * world.
 */
#include "options/Version.h"

#include <fmt/format.h>

#include <tuple>

#include "engine/basics/ReadNumber.h"
#include "engine/frame/World.h"
#include "options/Texts.h"

namespace quib {
namespace {

struct VersionOfProject : WorldPart {
    Version version;
};

}  // namespace

Version& Version::ProjectVersion() {
    return World::Current().Part<VersionOfProject>().version;
}

static bool ParseNumber(std::string_view text, int& number) {
    text = Trimmed(text);
    if (text.starts_with('+')) text.remove_prefix(1);
    // A number that can't be read becomes -1, so one test rejects it together with negative ones.
    number = ReadNumber<int>(text).value_or(-1);
    return number >= 0;
}

Version Version::Parse(std::string_view text, std::string* error) {
    Version version;
    const std::pair<const char*, int*> parts[] = {{"major", &version.major},
                                                  {"minor", &version.minor},
                                                  {"patch", &version.patch},
                                                  {"build", &version.build}};
    auto fail = [error](std::string message) {
        if (error) *error = std::move(message);
        // Returns a new Version, because the local one may already hold the parts before the bad
        // one.
        return Version();
    };
    std::string_view rest = text;
    for (const auto& [name, number] : parts) {
        const std::string_view part = rest.substr(0, rest.find('.'));
        if (!ParseNumber(part, *number))
            return fail(fmt::format("Version: The {} version part is not a positive number: {}", name, part));
        // For "1.2", the first part has 1 of 3 characters, so 2 are dropped. The second is all
        // that is left, so patch and build stay 0.
        if (part.size() == rest.size()) return version;
        rest.remove_prefix(part.size() + 1);
    }
    // Reached only if a dot follows the fourth number, as in "1.2.3.4.5".
    return fail(fmt::format("Version: Too many components in input '{}'", text));
}

std::string Version::MajorMinor() const {
    return fmt::format("{}.{}", major, minor);
}

std::string Version::MajorMinorPatch() const {
    return fmt::format("{}.{}.{}", major, minor, patch);
}

std::string Version::MajorMinorPatchBuild() const {
    return fmt::format("{}.{}.{}+{}", major, minor, patch, build);
}

std::string Version::ToString() const {
    return fmt::format("{}.{}.{} ({})", major, minor, patch, build);
}

std::strong_ordering Version::operator<=>(const Version& other) const {
    // Compares from left to right, so 1.2.9 is less than 1.3.0.
    return std::tie(major, minor, patch, build) <=>
           std::tie(other.major, other.minor, other.patch, other.build);
}

}  // namespace quib
