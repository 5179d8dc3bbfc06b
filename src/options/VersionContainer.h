#pragma once

#include "engine/objects/Component.h"
#include "options/Version.h"

namespace quib {

/// Defines the game's version:
///
///     {"class": "VersionContainer", "version": {"major": 1, "build": 7}}
class VersionContainer : public Component {
public:
    static constexpr int order = -1000;  // before the rest of its scene, which may need the version

protected:
    void OnEnabled() override;

private:
    Version version;

    BOOST_DESCRIBE_CLASS(VersionContainer, (Component), (), (), (version))
};

}  // namespace quib
