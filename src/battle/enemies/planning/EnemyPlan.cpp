/*
 * Clears a plan in two stages: EndTurn always drops the path, but leaves an attack made before
 * moving to EndRollover. Neither drops an attack with turns remaining.
 */
#include "battle/enemies/planning/EnemyPlan.h"

#include "battle/enemies/behaviours/EnemyBehaviour.h"
#include "battle/grid/elements/CellElement.h"

namespace quib {

void EnemyPlan::EndTurn() {
    path.clear();
    pathSteps = pathIndex = stepsTaken = 0;
    if (remainingTurns > 0 || attackBeforeMove) return;
    behaviour = nullptr;
    attack.reset();
}

void EnemyPlan::EndRollover() {
    if (remainingTurns > 0 || !attackBeforeMove) return;
    behaviour = nullptr;
    attack.reset();
}

}  // namespace quib
