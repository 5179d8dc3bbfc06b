/*
 * Chooses between walking to a hero and attacking from where the monster stands. Use puts the Solo
 * attack into the plan and reads its range; stepsPerTurn then decides whether FindPath looks for a
 * way or FindTarget for the nearest hero in reach. Both write their result into the same plan.
 */
#include "battle/enemies/behaviours/AttackPlayerBehaviour.h"

#include "battle/enemies/elements/EnemyElement.h"
#include "battle/enemies/elements/EnemyProfile.h"
#include "battle/enemies/planning/EnemyActionPattern.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/buffs/PlayerBuff.h"
#include "battle/grid/field/GridBattle.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(AttackPlayerBehaviour)

bool AttackPlayerBehaviour::Use(EnemyElement& element, const EnemyProfile& profile,
                                EnemyPatternContext& context) {
    context.SetAttack(profile.PatternForType(ActionPatternType::Solo));
    context.rotateToTarget = true;
    const GridTraversal::RangedAttack range = EnemyActionPattern::RangeOf(context.actionPattern.Get());
    // A monster that can't walk needs a pattern as well as a hero in range, or Use declines the
    // turn.
    if (element.stepsPerTurn <= 0) return context.actionPattern && FindTarget(element, range, context);
    if (!FindPath(element, range, context)) return false;
    // With 3 steps per turn and a path of 5, target and path stay in the plan, but no attack does.
    if (context.pathSteps > element.stepsPerTurn) context.SetAttack(nullptr);  // too far for this turn
    return true;
}

/// Shooters keep their distance, unless Quib lures them.
bool AttackPlayerBehaviour::FindPath(EnemyElement& element, const GridTraversal::RangedAttack& range,
                                     EnemyPatternContext& context) {
    // A range of 1 or less calls for a cell beside the hero. The lure has the same effect on
    // shooters, and needs Quib to be in the battle.
    const MovingElement* quib = Battle().QuibPlayer();
    if (range.maxRange <= 1 || (quib && quib->GetBuff<AttractEnemiesBuff>()))
        return ClosestPlayerWithCondition(element, GridTraversal::ReachCellOverlapNeighbor, context);
    const GridTraversal::ReachCellWithRange inRange(range);
    return ClosestPlayerWithCondition(element, inRange, context);
}

bool AttackPlayerBehaviour::FindTarget(EnemyElement& element, const GridTraversal::RangedAttack& range,
                                       EnemyPatternContext& context) {
    int best = std::numeric_limits<int>::max();
    for (PlayerElement* hero : VisiblePlayers(element)) {
        const int distance = range.AttackDistance(element, *hero);
        // Of heroes equally near, the first one stays. Distance is tested before the ray is cast,
        // so a ray is spent only on a hero who would become the target.
        if (distance < range.minRange || distance > range.maxRange || distance >= best) continue;
        if (range.blocking != Blocking::None &&
            IsEffectBlocked(element.BlockingRaycast(*element.MainCell(), *hero->MainCell(), range.blocking,
                                                    DamageType::Regular)))
            continue;
        context.target = hero;
        best = distance;
    }
    return bool(context.target);
}

}  // namespace quib
