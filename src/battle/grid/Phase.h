#pragma once

#include <boost/describe/enum.hpp>

namespace quib {

/// A turn goes from PlayerPlanification to Hazards, and then the next one begins.
enum class Phase {
    Other = 0,  // no level yet
    LevelStart = 1,
    PlayerPlanification = 2,
    PlayerResolution = 3,  // the heroes walk and strike
    Traps = 4,    // bosses answer, and sleepers wake. Traps themselves strike whenever somebody comes
    Enemies = 5,  // monsters, turrets, eggs, and cubes whose fuse has burnt down
    Hazards = 6,  // mines and fuses count down, fire burns; when it ends, buffs lose a turn
    LevelEnd = 7,
};
BOOST_DESCRIBE_ENUM(Phase, Other, LevelStart, PlayerPlanification, PlayerResolution, Traps, Enemies, Hazards,
                    LevelEnd)

}  // namespace quib
