/*
 * Chooses what an enemy does next and passes its turns on to the behaviour chosen. A plan that
 * spans several turns is handed back with its count lowered, until the count runs out or the
 * attack pattern calls for a stop. A plan without a behaviour stands for doing nothing, so the
 * turn methods return an empty routine for it.
 */
#include "battle/enemies/planning/EnemyProfile.h"

#include "battle/enemies/behaviours/EnemyBehaviour.h"
#include "battle/enemies/elements/EnemyElement.h"
#include "battle/enemies/planning/EnemyActionPattern.h"
#include "battle/flow/patterns/AbstractCellEffect.h"
#include "battle/grid/BattleDriver.h"
#include "battle/grid/buffs/PlayerBuff.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(EnemyActionPattern)
REGISTER_ASSET(EnemyProfile)

bool EnemyProfile::ShouldAbortTurn(const EnemyPlan& plan) {
    const auto* pattern =
        plan.attack ? dynamic_cast<EnemyActionPattern*>(plan.attack->pattern.Get()) : nullptr;
    // Without an EnemyActionPattern there are no abort rules, so the plan always runs on.
    if (!pattern) return false;
    const MovingElement* quib = Battle().QuibPlayer();
    if (pattern->abortWhenLuredIn && quib && quib->GetBuff<AttractEnemiesBuff>()) return true;
    auto* hero = plan.target && plan.target->Is(ElementKind::Player)
                     ? dynamic_cast<MovingElement*>(plan.target.Get())
                     : nullptr;
    return pattern->abortWhenPlayerInvisible && hero && !hero->IsGhostOrSelfVisible();
}

EnemyPlan EnemyProfile::PrepareTurn(EnemyElement& element, EnemyPlan last) const {
    if (last.remainingTurns > 0) {
        if (!ShouldAbortTurn(last)) {
            // A plan returned with 2 remaining turns comes back with 1, then with 0, and after
            // that a new choice is made.
            --last.remainingTurns;
            last.rotateToTarget = false;
            return last;
        }
        // The old behaviour is told to stop before the same call goes on to pick a new one.
        if (last.behaviour) last.behaviour->AbortTurn(element);
    }
    EnemyPlan plan;
    for (const Ref<EnemyBehaviour>& behaviour : behaviours) {
        // The list is in order of priority, and the first behaviour that accepts wins. The same
        // plan object goes on to the next one, so a behaviour must leave it unchanged when it
        // refuses.
        if (!behaviour || !behaviour->Use(element, *this, plan)) continue;
        plan.behaviour = behaviour;
        element.turnsWithoutBehaviour = 0;
        return plan;
    }
    ++element.turnsWithoutBehaviour;
    return {};
}

Routine EnemyProfile::DoRolloverTurn(Ref<EnemyElement> element, EnemyPlan plan) const {
    if (!plan.behaviour) return {};
    if (!ShouldAbortTurn(plan)) return plan.behaviour->DoRolloverTurn(element, plan);
    plan.behaviour->AbortTurn(*element);
    return {};
}

Routine EnemyProfile::DoTurn(Ref<EnemyElement> element, EnemyPlan plan) const {
    return plan.behaviour ? plan.behaviour->DoTurn(element, plan) : Routine();
}

}  // namespace quib
