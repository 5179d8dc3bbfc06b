/*
 * Carries out the attack that a behaviour has planned in its context, and helps behaviours to find
 * targets and paths. An attack is first marked on the grid, then made either in DoTurn or, with
 * `attackBeforeMove`, in DoRolloverTurn. Both ways end in Attack, which cleans up through
 * AbortTurn. The searches write target, path and steps into the same context, and leave it alone
 * if they find nothing.
 */
#include "battle/enemies/elements/EnemyBehaviour.h"

#include "battle/enemies/elements/EnemyElement.h"
#include "battle/flow/heroes/HeroBattle.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/sleep/EnemyProximityDetectionModule.h"

namespace quib {

void EnemyBehaviour::AbortTurn(EnemyElement& element) {
    element.marks.ClearMarks();
    if (element.Animation()) element.Animation()->ResetIdle();
}

// Not a coroutine itself, so the monster turns to its target right at the call, and an empty
// routine tells the caller that there is nothing to await.
Routine EnemyBehaviour::DoTurn(Ref<EnemyElement> element, EnemyPatternContext context) {
    if (!element->MainCell()) return {};
    if (const Cell* target = context.target ? context.target->MainCell() : nullptr;
        target && context.rotateToTarget) {
        const auto direction = GridTraversal::DirectionTo(*element, target->coords, element->Direction());
        if (direction != GridTraversal::NoDirection) element->SetDirection(direction);
    }
    return context.HasAttack() ? ShowOrAttack(element, std::move(context)) : Routine();
}

// Needs a context with an attack, because it uses `patternCtx` unchecked. With `remainingTurns` at
// 2 the monster just shows its marks and changes its idle animation; at 0 it strikes, unless the
// attack belongs before the move.
Routine EnemyBehaviour::ShowOrAttack(Ref<EnemyElement> element, EnemyPatternContext context) {
    element->marks.ClearMarks();
    context.patternCtx->Mark();
    if (!context.attackBeforeMove && context.remainingTurns == 0)
        co_await Attack(element, std::move(context));
    else if (element->Animation())
        element->Animation()->ChangeIdle(AnimationType::AttackIdle);
}

Routine EnemyBehaviour::DoRolloverTurn(Ref<EnemyElement> element, EnemyPatternContext context) {
    if (!context.HasAttackThisTurn() || !context.attackBeforeMove) return {};
    element->marks.ClearMarks();
    return Attack(element, std::move(context));
}

// Takes the context by value, so the coroutine keeps its own copy while the pattern plays.
Routine EnemyBehaviour::Attack(Ref<EnemyElement> element, EnemyPatternContext context) {
    co_await context.actionPattern->DoTurn(context.patternCtx);
    // The monster may have died or left the grid during its own attack. Naming the class skips
    // overrides of AbortTurn.
    if (element && element->MainCell()) EnemyBehaviour::AbortTurn(*element);
}

// A hidden hero can still be sensed nearby: with a detection distance of 2, one two cells away is
// noticed, one three cells away isn't. A distance of 0 turns this off.
bool EnemyBehaviour::IsVisible(const EnemyElement& element, PlayerElement& hero) {
    if (!hero.MainCell()) return false;
    if (hero.IsGhostOrSelfVisible()) return true;
    const auto* senses = element.Proximity();
    return senses && senses->gridInvisibleDetectionDistance > 0 &&
           GridTraversal::ManhattanDistance(element, hero) <= senses->gridInvisibleDetectionDistance;
}

std::vector<PlayerElement*> EnemyBehaviour::VisiblePlayers(const EnemyElement& element) {
    std::vector<PlayerElement*> visible;
    for (const Ref<PlayerElement>& hero : HeroBattle::Current().heroes.All())
        if (hero && IsVisible(element, *hero)) visible.push_back(hero.Get());
    return visible;
}

/// Saves looking for a path to those far away.
bool EnemyBehaviour::IsWithin(int distance, const EnemyElement& element, const CellElement& other) {
    const Cell* cell = other.MainCell();
    return cell && GridTraversal::ManhattanDistance(element.MainCell()->coords, cell->coords) <= distance;
}

/// Of several at the same distance, the last one wins.
void EnemyBehaviour::TryCloser(EnemyElement& element, CellElement& target,
                               GridTraversal::FindPathReachCondition condition, int& best,
                               EnemyPatternContext& context) {
    // `best` starts as the maximum distance and shrinks with each hit. With a maximum of 6 and
    // paths of 5, 7 and 5 cells, the first is taken, the second skipped, and the third replaces
    // the first. This compares cells, whereas ClosestPlayerWithCondition compares steps.
    const auto path = GridTraversal::FindPath(element, *element.MainCell(), target.MainCell(), condition);
    if (path.empty() || int(path.size()) > best) return;
    best = int(path.size());
    context.target = &target;
    SetPath(context, path);
}

void EnemyBehaviour::SetPath(EnemyPatternContext& context, const GridTraversal::Path& path) {
    context.path = CoordsOf(path);
    context.pathSteps = path.empty() ? 0 : path.back().steps;
}

bool EnemyBehaviour::ClosestPlayerWithCondition(EnemyElement& element,
                                                GridTraversal::FindPathReachCondition condition,
                                                EnemyPatternContext& context) {
    // Needed because `pathSteps` may hold an older plan's value until the first path is found. Of
    // heroes equally far away the first one wins: with 6, 4 and 4 steps it is the second.
    bool isFound = false;
    for (PlayerElement* hero : VisiblePlayers(element)) {
        const auto path = GridTraversal::FindPath(element, *element.MainCell(), hero->MainCell(), condition);
        if (path.empty() || (isFound && path.back().steps >= context.pathSteps)) continue;
        SetPath(context, path);
        context.target = hero;
        isFound = true;
    }
    return isFound;
}

}  // namespace quib
