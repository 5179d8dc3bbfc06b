#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"

namespace quib {

/// Goes from its scene into a level, with the rest of the game if that isn't there yet. So
/// `./play --scene levels/vorn-1.json` plays that level.
class LevelLink : public engine::Component {
public:
    void Follow();

    std::string level;  // "levels/vorn-1.json"

private:
    engine::Routine Load();

    BOOST_DESCRIBE_CLASS(LevelLink, (Component), (level), (), ())
};

}  // namespace quib
