#pragma once

#include <memory>
#include <vector>

#include "battle/flow/patterns/ActionPatternContext.h"

namespace quib {

class CellElement;
class EnemyBehaviour;

/// What a monster will do in its turn. One that takes its time to attack keeps its plan for the next turns.
struct EnemyPlan {
    bool HasMovement() const { return !path.empty(); }
    /// Not if its target is gone.
    bool HasAttack() const { return attack && target; }
    bool HasAttackThisTurn() const { return HasAttack() && remainingTurns == 0; }

    /// The turn is over: what was done is forgotten.
    void EndTurn();
    /// What was left of the last turn is done.
    void EndRollover();

    Ref<EnemyBehaviour> behaviour{};  // that has made it; none: the monster does nothing
    std::shared_ptr<ActionPattern::Context> attack{};
    Ref<CellElement> target{};
    int remainingTurns = 0;         // until it attacks
    bool rotateToTarget = false;    // before that
    bool attackBeforeMove = false;  // not at the end of a turn, but when the next one begins

    std::vector<glm::ivec2> path{};  // from its own cell; empty: it stays
    int pathSteps = 0;               // what all of it costs
    int pathIndex = 0;               // where it is on the path
    int stepsTaken = 0;
};

}  // namespace quib
