#include "battle/enemies/behaviours/AttackPlayerBehaviour.h"

#include "battle/enemies/elements/EnemyElement.h"
#include "battle/enemies/planning/EnemyActionPattern.h"
#include "battle/enemies/planning/EnemyProfile.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/BattleDriver.h"
#include "battle/grid/buffs/PlayerBuff.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(AttackPlayerBehaviour)
REGISTER_ASSET(ArtilleryBehaviour)

namespace {

GridTraversal::RangedAttack RangeOf(const ActionPattern* pattern) {
    const auto* ranged = dynamic_cast<const EnemyActionPattern*>(pattern);
    return ranged ? ranged->rangedAttack : GridTraversal::NonRangedAttack;
}

void PlanAttack(EnemyElement& element, ActionPattern* pattern, EnemyPlan& plan) {
    if (!pattern) return;
    plan.attack = std::make_shared<ActionPattern::Context>(element, *pattern);
    const auto* timed = dynamic_cast<const EnemyActionPattern*>(pattern);
    plan.remainingTurns = timed ? timed->delayTurns : 0;
    plan.attackBeforeMove = timed && timed->attackBeforeMove;
}

}  // namespace

bool AttackPlayerBehaviour::Use(EnemyElement& element, const EnemyProfile& profile, EnemyPlan& plan) {
    ActionPattern* pattern = profile.PatternForType(ActionPatternType::Solo);
    const GridTraversal::RangedAttack range = RangeOf(pattern);
    EnemyPlan wanted;
    wanted.rotateToTarget = true;
    if (element.stepsPerTurn <= 0) {
        if (!pattern || !FindTargetInRange(element, range, wanted)) return false;
    } else {
        const MovingElement* quib = Battle().QuibPlayer();
        const bool isLured = quib && quib->GetBuff<AttractEnemiesBuff>();
        const GridTraversal::ReachCellWithRange inRange(range);
        if (!(range.maxRange > 1 && !isLured
                  ? FindClosestPlayer(element, inRange, wanted)
                  : FindClosestPlayer(element, GridTraversal::ReachCellOverlapNeighbor, wanted)))
            return false;
        if (wanted.pathSteps > element.stepsPerTurn) pattern = nullptr;  // too far for today
    }
    PlanAttack(element, pattern, wanted);
    plan = std::move(wanted);
    return true;
}

bool AttackPlayerBehaviour::FindTargetInRange(EnemyElement& element, const GridTraversal::RangedAttack& range,
                                              EnemyPlan& plan) {
    int best = std::numeric_limits<int>::max();
    for (PlayerElement* hero : VisiblePlayers(element)) {
        const int distance = range.AttackDistance(element, *hero);
        if (distance < range.minRange || distance > range.maxRange || distance >= best) continue;
        if (range.blocking != Blocking::None &&
            IsEffectBlocked(element.BlockingRaycast(*element.MainCell(), *hero->MainCell(), range.blocking,
                                                    DamageType::Regular)))
            continue;
        plan.target = hero;
        best = distance;
    }
    return bool(plan.target);
}

bool ArtilleryBehaviour::Use(EnemyElement& element, const EnemyProfile& profile, EnemyPlan& plan) {
    ActionPattern* pattern = profile.PatternForType(ActionPatternType::Solo);
    const GridTraversal::RangedAttack range = RangeOf(pattern);
    plan = {};
    plan.rotateToTarget = true;
    int best = std::numeric_limits<int>::max();
    for (PlayerElement* hero : VisiblePlayers(element)) {
        const int distance = GridTraversal::ManhattanDistance(element, *hero);
        if (distance < range.minRange - randomTargetOffset ||
            distance > range.maxRange + randomTargetOffset || distance >= best)
            continue;
        plan.target = hero;
        best = distance;
    }
    if (!plan.target) return true;
    PlanAttack(element, pattern, plan);
    if (!plan.attack) return true;
    const glm::ivec2 aim = plan.target->MainCell()->coords - element.MainCell()->coords;
    plan.attack->anchorOffset = GridTraversal::ClampToRange(aim, range.minRange, range.maxRange);
    if (randomTargetOffset > 0)
        plan.attack->anchorOffset += GridTraversal::RandomOffset(0, randomTargetOffset);
    return true;
}

}  // namespace quib
