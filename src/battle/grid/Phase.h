#pragma once

#include <boost/describe/enum.hpp>

namespace quib {

/// A turn goes from PlayerPlanification to Hazards, and then the next one begins.
enum class Phase {
    Other = 0,  // no level yet
    LevelStart = 1,
    PlayerPlanification = 2,
    PlayerResolution = 3,
    Traps = 4,
    Enemies = 5,
    Hazards = 6,
    LevelEnd = 7,
};
BOOST_DESCRIBE_ENUM(Phase, Other, LevelStart, PlayerPlanification, PlayerResolution, Traps, Enemies, Hazards,
                    LevelEnd)

}  // namespace quib
