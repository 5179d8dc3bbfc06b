#pragma once

#include <boost/describe/enum.hpp>

namespace quib {

/// A turn runs from PlayerPlanification to Hazards, then the next one begins.
enum class Phase {
    Other = 0,  // no level yet
    LevelStart = 1,
    PlayerPlanification = 2,
    PlayerResolution = 3,  // sleepers wake, the heroes walk and strike
    Traps = 4,             // bosses respond. Traps themselves strike whenever somebody steps on them
    Enemies = 5,           // monsters, turrets, eggs, and cubes whose fuse has burnt down
    Hazards = 6,           // mines and fuses count down, fire burns; at the end, buffs lose a turn
    LevelEnd = 7,
};
BOOST_DESCRIBE_ENUM(Phase, Other, LevelStart, PlayerPlanification, PlayerResolution, Traps, Enemies, Hazards,
                    LevelEnd)

}  // namespace quib
