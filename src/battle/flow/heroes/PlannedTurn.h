#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "battle/grid/ActionPatternType.h"
#include "battle/grid/planning/PlannedMove.h"
#include "engine/data/Describe.h"

namespace quib {

class PlayerElement;

/// All that the player has decided for this turn. A copy of the game can take it over, and goes on as this
/// one would.
struct PlannedTurn {
    struct Hero {
        int number = 0;  // in HeroPair::All
        bool hasPlan = false;
        bool isLed = false;  // right now
        std::vector<glm::ivec2> path;
        PlanningMode lastChange = PlanningMode::None;
        glm::ivec2 direction{0};         // of him
        glm::ivec2 plannedDirection{0};  // of the plan, as it has it
        int stepsLeft = 0;

        BOOST_DESCRIBE_CLASS(Hero, (),
                             (number, hasPlan, isLed, path, lastChange, direction, plannedDirection,
                              stepsLeft),
                             (), ())
    };

    static PlannedTurn Now();
    /// False if something in it isn't possible here.
    bool TakeOver() const;

    std::vector<Hero> heroes;  // in the order in which they act
    ActionPatternType combination = ActionPatternType::Solo;
    bool mayCombine = true;  // false: the player doesn't want it
    bool comboMode = false;  // as HeroPair has it
    int initiative = -1;     // and these, as numbers
    int override = -1;
    int lastChanged = -1;

    BOOST_DESCRIBE_CLASS(PlannedTurn, (),
                         (heroes, combination, mayCombine, comboMode, initiative, override, lastChanged), (),
                         ())
};

}  // namespace quib
