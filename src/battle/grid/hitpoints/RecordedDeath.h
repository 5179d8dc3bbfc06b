#pragma once

#include <boost/describe/class.hpp>

#include "battle/grid/attacks/ElementAttack.h"

namespace quib {

class HitpointsContainer;

/// What a death leaves for the heroes.
struct DropBonus {
    int health = 0;
    int move = 0;                // extra steps
    float attackDropChance = 0;  // of power for a special attack

    BOOST_DESCRIBE_CLASS(DropBonus, (), (health, move, attackDropChance), (), ())
};

/// How somebody died, for those who come to it later.
struct RecordedDeath {
    Ref<HitpointsContainer> container;
    Ref<CellElement> element{};  // of a group the one that was hit, if one was
    int hitpointsDelta = 0;
    ElementAttack attack{};
    Ref<Tracked> attackerTemplate{};  // the killer's: he may be gone by then
    DropBonus guaranteedDrop{};
    bool disableDrops = false;
};

}  // namespace quib
