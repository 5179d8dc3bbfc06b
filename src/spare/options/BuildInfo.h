#pragma once

#include "options/Version.h"

namespace quib {

/// Describes how a build was made. Can be saved beside it as build.json.
struct BuildInfo {
    static constexpr const char* DEFAULT_NAME = "build.json";

    Version version;
    std::string profileGuid;  // identifies its options
    std::string buildTime;
    std::string buildGuid;

    /// Missing fields stay empty.
    static BuildInfo FromJson(std::string_view text);
    std::string ToJson(bool pretty) const;

    BOOST_DESCRIBE_CLASS(BuildInfo, (), (version, profileGuid, buildTime, buildGuid), (), ())
};

}  // namespace quib
