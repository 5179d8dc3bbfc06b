#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"

namespace quib {

/// Loads a level from another scene, together with the rest of the game if necessary. `./play --scene
/// levels/vorn-1.json` uses it.
class LevelLink : public engine::Component {
public:
    void Follow();

    std::string level;  // such as "levels/vorn-1.json"

private:
    engine::Routine Load();

    BOOST_DESCRIBE_CLASS(LevelLink, (Component), (level), (), ())
};

}  // namespace quib
