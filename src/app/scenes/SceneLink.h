#pragma once

#include <string>

#include "engine/objects/Component.h"

namespace quib {

/// Switches from its scene to another.
class SceneLink : public engine::Component {
public:
    void Follow();

private:
    std::string scene;  // such as "scenes/playground.json"

    BOOST_DESCRIBE_CLASS(SceneLink, (Component), (), (), (scene))
};

}  // namespace quib
