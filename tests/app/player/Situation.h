#pragma once

#include <glm/vec2.hpp>
#include <utility>
#include <vector>

#include "app/player/DistanceMap.h"
#include "app/player/FlightPlan.h"
#include "app/player/LevelTasks.h"
#include "app/player/PushPlan.h"

namespace quib {

struct CellMark;

/// What a player sees on the field before he plans a turn: his tasks, the ways to them, and who could attack
/// the heroes.
struct Situation {
    struct Hero {
        Ref<PlayerElement> hero;
        DistanceMap ways;      // to his tasks
        DistanceMap openWays;  // the same, if the other hero holds a door open for him
    };
    struct Threat {
        Ref<CellElement> monster;
        DistanceMap ways;
    };

    Situation() = default;
    explicit Situation(const Battleground& battle);

    /// The marks where a boss who looks for the heroes would aim next, given their current plans.
    static std::vector<Ref<CellMark>> BossAims();

    LevelTasks tasks;
    FlightPlan flight;
    std::vector<std::pair<Ref<CellElement>, PushPlan>> things;  // that should be pushed somewhere
    std::vector<glm::ivec2> buttons;                            // that hold a door open
    std::vector<Hero> heroes;
    std::vector<Threat> threats;

private:
    void LookAtThings(const Battleground& battle);
    std::vector<DistanceMap::Place> PlacesForFlight(const PlayerElement& hero) const;
};

}  // namespace quib
