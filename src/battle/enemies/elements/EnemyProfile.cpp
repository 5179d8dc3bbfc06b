/*
 * Picks a monster's plan for the turn and passes control to the behaviour that made it.
 * PrepareTurn either carries on a plan with turns left or asks the behaviours in order, and the
 * plan it returns is what the rollover and the turn itself work from. PrepareTurn and
 * DoRolloverTurn both check first whether the attack has to be broken off.
 */
#include "battle/enemies/elements/EnemyProfile.h"

#include "battle/enemies/elements/EnemyBehaviour.h"
#include "battle/enemies/elements/EnemyElement.h"
#include "battle/enemies/planning/EnemyActionPattern.h"
#include "battle/flow/patterns/AbstractCellEffect.h"
#include "battle/grid/buffs/PlayerBuff.h"
#include "battle/grid/field/GridBattle.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(EnemyActionPattern)
REGISTER_ASSET(EnemyProfile)

bool EnemyProfile::ShouldAbortTurn(const EnemyPatternContext& context) {
    const auto* pattern = dynamic_cast<EnemyActionPattern*>(context.actionPattern.Get());
    if (!pattern) return false;
    const MovingElement* quib = Battle().QuibPlayer();
    if (pattern->abortWhenLuredIn && quib && quib->GetBuff<AttractEnemiesBuff>()) return true;
    auto* hero = context.target && context.target->Is(ElementKind::Player)
                     ? dynamic_cast<MovingElement*>(context.target.Get())
                     : nullptr;
    return pattern->abortWhenPlayerInvisible && hero && !hero->IsGhostOrSelfVisible();
}

EnemyPatternContext EnemyProfile::PrepareTurn(EnemyElement& element, EnemyPatternContext last) const {
    // With delayTurns 1 the plan comes back here with 1 and leaves with 0, so HasAttackThisTurn
    // becomes true for this turn.
    if (last.remainingTurns > 0) {
        if (!ShouldAbortTurn(last)) {
            --last.remainingTurns;
            last.rotateToTarget = false;
            return last;
        }
        if (last.behaviour) last.behaviour->AbortTurn(element);
    }
    for (const Ref<EnemyBehaviour>& behaviour : behaviours) {
        // Each behaviour gets a fresh context, so nothing that a refusing one has written reaches
        // the next.
        EnemyPatternContext context;
        if (!behaviour || !behaviour->Use(element, *this, context)) continue;
        context.behaviour = behaviour;
        if (context.actionPattern) {
            context.patternCtx = std::make_shared<ActionPattern::Context>(element, *context.actionPattern);
            context.patternCtx->anchorOffset = context.anchorOffset;
        }
        element.turnsWithoutBehaviour = 0;
        return context;
    }
    // Counts turns in a row without a plan; carrying on an old plan leaves the count as it is.
    ++element.turnsWithoutBehaviour;
    return {};
}

Routine EnemyProfile::DoRolloverTurn(Ref<EnemyElement> element, EnemyPatternContext context) const {
    if (!context.behaviour) return {};
    if (!ShouldAbortTurn(context)) return context.behaviour->DoRolloverTurn(element, context);
    context.behaviour->AbortTurn(*element);
    return {};
}

Routine EnemyProfile::DoTurn(Ref<EnemyElement> element, EnemyPatternContext context) const {
    if (!context.behaviour) co_return;
    // A behaviour may return an empty routine, and then the turn lasts one frame.
    if (Routine turn = context.behaviour->DoTurn(element, context))
        co_await std::move(turn);
    else
        co_await NextFrame();
}

}  // namespace quib
