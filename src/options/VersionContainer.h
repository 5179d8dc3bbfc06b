#pragma once

#include "engine/objects/Component.h"
#include "options/Version.h"

namespace quib {

/// Says which version of the game this is:
///
///     {"class": "VersionContainer", "version": {"major": 1, "build": 7}}
class VersionContainer : public Component {
public:
    static constexpr int order = -1000;  // the rest of its scene may ask

protected:
    void OnEnabled() override;

private:
    Version version;

    BOOST_DESCRIBE_CLASS(VersionContainer, (Component), (), (), (version))
};

}  // namespace quib
