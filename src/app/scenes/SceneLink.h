#pragma once

#include <string>

#include "engine/objects/Component.h"

namespace quib {

/// Goes from its scene to another one.
class SceneLink : public engine::Component {
public:
    void Follow();

private:
    std::string scene;  // "scenes/playground.json"

    BOOST_DESCRIBE_CLASS(SceneLink, (Component), (), (), (scene))
};

}  // namespace quib
