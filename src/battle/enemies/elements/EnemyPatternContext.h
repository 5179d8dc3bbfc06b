#pragma once

#include <memory>
#include <vector>

#include "battle/flow/patterns/ActionPatternContext.h"

namespace quib {

class CellElement;
class EnemyBehaviour;

/// What a monster will do in its turn. One that takes its time to attack keeps this for the next turns.
///
/// A behaviour fills it. For an attack it sets that and the target; the profile lays it out.
struct EnemyPatternContext {
    bool HasMovement() const { return !path.empty(); }
    /// Not if its target is gone.
    bool HasAttack() const { return actionPattern && target; }
    bool HasAttackThisTurn() const { return HasAttack() && remainingTurns == 0; }

    /// With its delay. None: no attack.
    void SetAttack(ActionPattern* pattern);

    /// The turn is over: what was done is forgotten.
    void ResetAfterTurn();
    /// Called when what was left of the last turn is done.
    void ResetAfterRolloverTurn();

    Ref<EnemyBehaviour> behaviour{};     // that has the turn; none: the monster does nothing
    Ref<ActionPattern> actionPattern{};  // none: no attack
    glm::ivec2 anchorOffset{0};          // so far from its usual place the pattern lies
    Ref<CellElement> target{};
    int remainingTurns = 0;         // until it attacks
    bool rotateToTarget = false;    // before that
    bool attackBeforeMove = false;  // not at the end of a turn, but when the next one begins

    std::vector<glm::ivec2> path{};  // from its own cell; empty: it stays
    int pathSteps = 0;               // what all of it costs
    int currentPathIndex = 0;        // where it is on the path
    int currentPathSteps = 0;        // what it has walked of that this turn

    std::shared_ptr<ActionPattern::Context> patternCtx{};  // the attack, laid out
};

}  // namespace quib
