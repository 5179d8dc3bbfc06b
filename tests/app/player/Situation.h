#pragma once

#include <glm/vec2.hpp>
#include <utility>
#include <vector>

#include "app/player/Errands.h"
#include "app/player/FlightPlan.h"
#include "app/player/PushPlan.h"
#include "app/player/WayMap.h"

namespace quib {

struct CellMark;

/// What somebody sees of a field before he plans a turn: what there is to do, the ways to it, and who might
/// come for the heroes.
struct Situation {
    struct Hero {
        Ref<PlayerElement> hero;
        WayMap ways;      // to what he has to do
        WayMap openWays;  // the same while the other one holds a door for him
    };
    struct Threat {
        Ref<CellElement> monster;
        WayMap ways;
    };

    Situation() = default;
    explicit Situation(const Battleground& battle);

    /// Where a boss who looks for the heroes will aim next, as they are planned just now.
    static std::vector<Ref<CellMark>> Gazes();

    Errands errands;
    FlightPlan flight;
    std::vector<std::pair<Ref<CellElement>, PushPlan>> things;  // to be pushed somewhere
    std::vector<glm::ivec2> buttons;                            // that hold a door
    std::vector<Hero> heroes;
    std::vector<Threat> threats;

private:
    void LookAtThings(const Battleground& battle);
    std::vector<WayMap::Place> PlacesForFlight(const PlayerElement& hero) const;
};

}  // namespace quib
