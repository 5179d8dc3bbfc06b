#pragma once

#include <memory>
#include <vector>

#include "battle/flow/patterns/ActionPatternContext.h"

namespace quib {

class CellElement;
class EnemyBehaviour;

/// A monster's plan for its turn. If an attack takes time, the plan is kept for the next turns.
///
/// A behaviour fills it in. For an attack it sets the pattern and the target, and the profile creates the
/// `patternCtx`.
struct EnemyPatternContext {
    bool HasMovement() const { return !path.empty(); }
    /// False if its target is gone.
    bool HasAttack() const { return actionPattern && target; }
    bool HasAttackThisTurn() const { return HasAttack() && remainingTurns == 0; }

    /// Takes the delay from the pattern. Null: no attack.
    void SetAttack(ActionPattern* pattern);

    /// Forgets what was done this turn.
    void ResetAfterTurn();
    /// Forgets an attack that was left over from the last turn.
    void ResetAfterRolloverTurn();

    Ref<EnemyBehaviour> behaviour{};     // null: the monster does nothing
    Ref<ActionPattern> actionPattern{};  // null: no attack
    glm::ivec2 anchorOffset{0};          // moves the pattern from its usual place
    Ref<CellElement> target{};
    int remainingTurns = 0;         // until it attacks
    bool rotateToTarget = false;    // towards the target, before the attack
    bool attackBeforeMove = false;  // when the next turn begins, instead of at the end of one

    std::vector<glm::ivec2> path{};  // from its own cell; empty: it stays
    int pathSteps = 0;               // cost of the whole path
    int currentPathIndex = 0;        // current position on the path
    int currentPathSteps = 0;        // cost of what it has walked this turn

    std::shared_ptr<ActionPattern::Context> patternCtx{};  // the attack, laid out
};

}  // namespace quib
