#pragma once

#include <boost/describe/class.hpp>

#include "battle/grid/attacks/ElementAttack.h"

namespace quib {

class HitpointsContainer;

/// What a death drops for the heroes.
struct DropBonus {
    int health = 0;
    int move = 0;                // extra steps
    float attackDropChance = 0;  // of power for special attacks

    BOOST_DESCRIBE_CLASS(DropBonus, (), (health, move, attackDropChance), (), ())
};

/// How somebody died, for code that handles the death later.
struct RecordedDeath {
    Ref<HitpointsContainer> container;
    Ref<CellElement> element{};  // in a group, the member that was hit; null if none was
    int hitpointsDelta = 0;
    ElementAttack attack{};
    Ref<Tracked> attackerTemplate{};  // the killer's template, since he may be gone by then
    DropBonus guaranteedDrop{};
    bool disableDrops = false;
};

}  // namespace quib
