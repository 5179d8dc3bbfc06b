#pragma once

#include "battle/flow/patterns/ActionPattern.h"
#include "battle/grid/traversal/RangedAttack.h"

namespace quib {

/// A monster's attack: its range, and how long the heroes are warned.
class EnemyActionPattern : public ActionPattern {
public:
    /// Any other pattern, or null, reaches only neighbours.
    static GridTraversal::RangedAttack RangeOf(const ActionPattern* pattern) {
        const auto* ranged = dynamic_cast<const EnemyActionPattern*>(pattern);
        return ranged ? ranged->rangedAttack : GridTraversal::NonRangedAttack;
    }

    GridTraversal::RangedAttack rangedAttack;
    int delayTurns = 0;                     // between the plan and the attack
    bool attackBeforeMove = false;          // when the next turn begins, before anybody moves
    bool abortWhenPlayerInvisible = false;  // if it loses sight of its target
    bool abortWhenLuredIn = false;          // if Quib lures it

private:
    BOOST_DESCRIBE_CLASS(EnemyActionPattern, (ActionPattern),
                         (rangedAttack, delayTurns, attackBeforeMove, abortWhenPlayerInvisible,
                          abortWhenLuredIn),
                         (), ())
};

}  // namespace quib
