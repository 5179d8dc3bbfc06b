#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "battle/grid/ActionPatternType.h"
#include "battle/grid/planning/PlannedMove.h"
#include "engine/data/Describe.h"

namespace quib {

class PlayerElement;

/// Everything the player has decided for this turn. A copy of the game can take it over, and then continues
/// as this game would.
struct PlannedTurn {
    struct Hero {
        int number = 0;  // index in HeroPair::All
        bool hasPlan = false;
        bool isBeingPlanned = false;  // being planned right now
        std::vector<glm::ivec2> path;
        PlanningMode lastChange = PlanningMode::None;
        glm::ivec2 direction{0};         // the hero's current one
        glm::ivec2 plannedDirection{0};  // HeroPlan::Direction
        int stepsLeft = 0;

        BOOST_DESCRIBE_CLASS(Hero, (),
                             (number, hasPlan, isBeingPlanned, path, lastChange, direction, plannedDirection,
                              stepsLeft),
                             (), ())
    };

    static PlannedTurn Now();
    /// False if something in it isn't possible here.
    bool TakeOver() const;

    std::vector<Hero> heroes;  // in the order in which they will act
    ActionPatternType combination = ActionPatternType::Solo;
    bool userDisabledCombos = false;
    bool comboMode = false;  // these four as in HeroPair::Decisions, with heroes as indices
    int initiative = -1;
    int override = -1;
    int lastChanged = -1;

    BOOST_DESCRIBE_CLASS(PlannedTurn, (),
                         (heroes, combination, userDisabledCombos, comboMode, initiative, override,
                          lastChanged),
                         (), ())
};

}  // namespace quib
