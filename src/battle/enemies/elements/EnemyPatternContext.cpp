/*
 * Fills and clears the attack part of a monster's plan; the delay still left and attackBeforeMove
 * decide whether the plan outlives the turn.
 */
#include "battle/enemies/elements/EnemyPatternContext.h"

#include "battle/enemies/elements/EnemyBehaviour.h"
#include "battle/enemies/planning/EnemyActionPattern.h"
#include "battle/grid/field/CellElement.h"

namespace quib {

void EnemyPatternContext::SetAttack(ActionPattern* pattern) {
    const auto* timed = dynamic_cast<const EnemyActionPattern*>(pattern);
    actionPattern = pattern;
    remainingTurns = timed ? timed->delayTurns : 0;
    attackBeforeMove = timed && timed->attackBeforeMove;
}

// An attack with attackBeforeMove is kept even at zero delay, because it is carried out at the
// next rollover and forgotten there.
void EnemyPatternContext::ResetAfterTurn() {
    path.clear();
    pathSteps = currentPathIndex = currentPathSteps = 0;
    if (remainingTurns > 0 || attackBeforeMove) return;
    behaviour = nullptr;
    actionPattern = nullptr;
}

void EnemyPatternContext::ResetAfterRolloverTurn() {
    if (remainingTurns > 0 || !attackBeforeMove) return;
    behaviour = nullptr;
    actionPattern = nullptr;
}

}  // namespace quib
