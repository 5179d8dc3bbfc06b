#pragma once

#include "options/Version.h"

namespace quib {

/// Says how a build was made. It can lie beside it as build.json.
struct BuildInfo {
    static constexpr const char* DEFAULT_NAME = "build.json";

    Version version;
    std::string profileGuid;  // with which options
    std::string buildTime;
    std::string buildGuid;

    /// Fields that the text doesn't mention stay empty.
    static BuildInfo FromJson(std::string_view text);
    std::string ToJson(bool pretty) const;

    BOOST_DESCRIBE_CLASS(BuildInfo, (), (version, profileGuid, buildTime, buildGuid), (), ())
};

}  // namespace quib
