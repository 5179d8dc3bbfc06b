/*
 * Carries out the plans that behaviours make, and gives them helpers to find heroes and ways. An
 * attack is either marked now and made later, or made at once: DoTurn turns the monster and hands
 * over to ShowOrAttack, while DoRolloverTurn makes the attacks that come before the walk. Either
 * way, marks and attack pose go once the attack is over.
 */
#include "battle/enemies/behaviours/EnemyBehaviour.h"

#include "battle/enemies/elements/EnemyElement.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/modules/EnemyProximityDetectionModule.h"

namespace quib {

// Undoes what ShowOrAttack put on display: the marks and the AttackIdle pose.
static void StandDown(EnemyElement& element) {
    element.marks.ClearMarks();
    if (element.Animation()) element.Animation()->ResetIdle();
}

void EnemyBehaviour::AbortTurn(EnemyElement& element) {
    StandDown(element);
}

Routine EnemyBehaviour::DoTurn(Ref<EnemyElement> element, EnemyPlan plan) {
    if (!element->MainCell()) return {};
    if (const Cell* target = plan.target ? plan.target->MainCell() : nullptr; target && plan.rotateToTarget) {
        const auto direction = GridTraversal::DirectionTo(*element, target->coords, element->Direction());
        if (direction != GridTraversal::NoDirection) element->SetDirection(direction);
    }
    return plan.HasAttack() ? ShowOrAttack(element, std::move(plan)) : Routine();
}

Routine EnemyBehaviour::ShowOrAttack(Ref<EnemyElement> element, EnemyPlan plan) {
    element->marks.ClearMarks();
    plan.attack->Mark();
    // With remainingTurns at 2, say, marks and pose stay on after this returns, and the attack
    // isn't made yet. One that comes before the move is left to DoRolloverTurn.
    if (plan.attackBeforeMove || plan.remainingTurns > 0) {
        if (element->Animation()) element->Animation()->ChangeIdle(AnimationType::AttackIdle);
        co_return;
    }
    co_await plan.attack->pattern->DoTurn(plan.attack);
    // The monster may have died or left the grid during its own attack.
    if (element && element->MainCell()) StandDown(*element);
}

Routine EnemyBehaviour::DoRolloverTurn(Ref<EnemyElement> element, EnemyPlan plan) {
    return plan.HasAttackThisTurn() && plan.attackBeforeMove ? AttackFirst(element, std::move(plan))
                                                             : Routine();
}

Routine EnemyBehaviour::AttackFirst(Ref<EnemyElement> element, EnemyPlan plan) {
    element->marks.ClearMarks();
    co_await plan.attack->pattern->DoTurn(plan.attack);
    if (element && element->MainCell()) StandDown(*element);
}

bool EnemyBehaviour::IsVisible(const EnemyElement& element, PlayerElement& hero) {
    if (!hero.MainCell()) return false;
    if (hero.IsGhostOrSelfVisible()) return true;
    const auto* senses = element.Proximity();
    // A detection distance of 3 reveals hidden heroes up to 3 cells away; 0 switches the sense
    // off.
    return senses && senses->gridInvisibleDetectionDistance > 0 &&
           GridTraversal::ManhattanDistance(element, hero) <= senses->gridInvisibleDetectionDistance;
}

std::vector<PlayerElement*> EnemyBehaviour::VisiblePlayers(const EnemyElement& element) {
    std::vector<PlayerElement*> visible;
    for (const Ref<PlayerElement>& hero : Battleground::Current().heroes.All())
        if (hero && IsVisible(element, *hero)) visible.push_back(hero.Get());
    return visible;
}

void EnemyBehaviour::SetPath(EnemyPlan& plan, const GridTraversal::Path& path) {
    plan.path = CoordsOf(path);
    // The last entry holds the steps of the whole way.
    plan.pathSteps = path.empty() ? 0 : path.back().steps;
}

bool EnemyBehaviour::FindClosestPlayer(EnemyElement& element, GridTraversal::FindPathReachCondition condition,
                                       EnemyPlan& plan) {
    bool isFound = false;
    for (PlayerElement* hero : VisiblePlayers(element)) {
        const auto path = GridTraversal::FindPath(element, *element.MainCell(), hero->MainCell(), condition);
        // Only a strictly cheaper path replaces the one found, so a tie goes to the hero listed
        // first. If there is no path to anyone, the plan stays untouched.
        if (path.empty() || (isFound && path.back().steps >= plan.pathSteps)) continue;
        SetPath(plan, path);
        plan.target = hero;
        isFound = true;
    }
    return isFound;
}

}  // namespace quib
