/*
 * Turns stick and key input into changes of a hero's plan. A move adds a cell, takes one back,
 * aims at a target or at least turns him, while a rotation only turns him. Both handlers check his
 * cell and his lock before they start the plan, then note the input with Hold, which keeps the
 * FollowInputs routine running. That routine looks at the same two inputs each frame to switch the
 * planning mode or stop the plan.
 */
#include "battle/flow/heroes/PlayerGamepadMovement.h"

#include "battle/flow/heroes/HeroPaths.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/field/Grid.h"
#include "engine/basics/Time.h"
#include "engine/routines/Waits.h"
#include "input/InputManager.h"

namespace quib {

bool PlayerGamepadMovement::Input::IsActive(float minDuration) const {
    // The time counts from the press, not the release. With 0.5 seconds, a tap of 0.1 seconds
    // stays active for another 0.4, but an input held for 2 seconds ends as soon as it is
    // released.
    return isHeld || World::Current().time.Exact(Clock::Unscaled) - since <= minDuration;
}

void PlayerGamepadMovement::Hold(Input& input) {
    // Repeated calls while the input is held keep the time of the first one.
    if (!std::exchange(input.isHeld, true)) input.since = World::Current().time.Exact(Clock::Unscaled);
    if (!following.IsRunning()) hero.Start(FollowInputs(), following);
}

/// Only once, however long the input is held.
void PlayerGamepadMovement::RefuseAsLocked(Input& input) {
    if (!std::exchange(input.isHeld, true)) hero.RefuseAsLocked();
}

void PlayerGamepadMovement::OnMove(glm::ivec2 direction) {
    HeroPlan& plan = hero.plan;
    if (!hero.MainCell()) return;
    if (HasAny(hero.Lock(), PlayerLocking::Movement)) return RefuseAsLocked(moving);
    plan.Start(*this, PlanningMode::Movement);
    plan.RememberParting();
    // Has to be read before Hold sets the flag.
    const bool isPressedAnew = !moving.isHeld;
    Hold(moving);
    // Step reads the last node of the path, so there must be one.
    if (plan.PathLength() == 0) plan.BeginPath();
    if (!Step(direction)) {
        if (AimAt(direction)) return;
        const bool looksThere = hero.GhostOrOwnDirection() == direction;
        plan.TurnTo(direction);
        // A joint attack may have turned him back to the other hero's direction.
        const bool hasTurned = !looksThere && hero.GhostOrOwnDirection() == direction;
        // He only refuses on a fresh press that didn't turn him, so a stick held against an
        // obstacle doesn't make him refuse again and again.
        if (isPressedAnew && !hasTurned) hero.Refuse(hero.GhostOrOwnCell()->coords + direction);
        return;
    }
    InputManager::Rumble(RumbleLibrary::Preset::Selection);
    plan.TriggerPathChangedIfDirty(PlanningMode::Movement);
}

/// Walking into a monster means striking it.
bool PlayerGamepadMovement::AimAt(glm::ivec2 direction) {
    Cell* ahead = hero.CurrentGrid()->TryCellAt(hero.GhostOrOwnCell()->coords + direction);
    if (!ahead || !HeroPaths::Goal(hero, *ahead).DirectionFrom(*hero.GhostOrOwnCell())) return false;
    // He already aims there, so the input is used up, but without another rumble.
    if (hero.plan.IsAiming() && hero.plan.Direction() == direction) return true;
    hero.plan.AimAt(direction);
    InputManager::Rumble(RumbleLibrary::Preset::Selection);
    hero.plan.TriggerPathChangedIfDirty(PlanningMode::Movement);
    return true;
}

/// Adds the cell in this direction, or goes back along the path.
bool PlayerGamepadMovement::Step(glm::ivec2 direction) {
    HeroPlan& plan = hero.plan;
    // Going back means that the target is the last node but one. On a path from (2, 3) to (3, 3),
    // the direction (-1, 0) gives (2, 3), so the last node is removed instead of a cell being
    // added.
    const glm::ivec2 target = plan.CellForPathNode(plan.PathLength() - 1).coords + direction;
    if (plan.PathLength() < 2 || plan.CellForPathNode(plan.PathLength() - 2).coords != target)
        return plan.TryToAddCell(target);
    plan.InvalidateLastNode();
    return true;
}

void PlayerGamepadMovement::OnRotate(glm::ivec2 direction) {
    if (!hero.MainCell()) return;
    if (HasAny(hero.Lock(), PlayerLocking::Rotation)) return RefuseAsLocked(rotating);
    if (hero.plan.EndsWhereHeCannotStop()) hero.plan.Stop();  // he steps back first
    hero.plan.Start(*this, PlanningMode::Direction);
    Hold(rotating);
    hero.plan.TurnTo(direction);
}

/// A stick that is released in a menu ends the plan when the menu closes: he may have to shake his head.
Routine PlayerGamepadMovement::FollowInputs() {
    HeroPlan& plan = hero.plan;
    while (plan.IsPlanningWith(*this)) {
        const bool moves = moving.IsActive(minMoveDuration), rotates = rotating.IsActive(minRotateDuration);
        // Past this check at least one input is active, so each switch below goes to a mode whose
        // input is still in use.
        if (!moves && !rotates)
            plan.Stop();
        else if (plan.Mode() == PlanningMode::Direction && !rotates)
            plan.SetMode(PlanningMode::Movement);
        else if (plan.Mode() == PlanningMode::Movement && !moves)
            plan.SetMode(PlanningMode::Direction);
        co_await NextFrame();
        // The inputs are timed on the unscaled clock, so a short tap can run out while the game
        // stands still.
        co_await While([] { return World::Current().time.Scale() == 0; });
    }
}

}  // namespace quib
