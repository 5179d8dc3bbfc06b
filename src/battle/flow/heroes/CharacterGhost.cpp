/*
 * Shows where a hero's planned path ends by moving a copy of his figure to the last cell and,
 * while a finger draws, part of the way towards it. UpdateGhost sets the target and wakes the
 * object, then the routine Follow asks Step for a position each frame. Two springs share the work:
 * ghostSnapSpring heads for the cell, dragSpring for the finger. ResetGhost ends the pull of the
 * finger, and RemoveGhost switches the object off.
 */
#include "battle/flow/heroes/CharacterGhost.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "battle/flow/heroes/PlayerElement.h"
#include "battle/flow/heroes/PlayerSprite.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/objects/Copy.h"

namespace quib {

REGISTER_COMPONENT(CharacterGhost)

GridTraversal::Cost CharacterGhost::CalculateTraversingCostInternal(CellElement& traverser,
                                                                    bool willStopInCell) {
    if (player == &traverser) return GridTraversal::DefaultCost;
    // The ghost itself has one of these kinds, too. Without the second condition it couldn't stop
    // in its own cell.
    if (traverser.Is(ElementKind::Player | ElementKind::PlayerGhost) && &traverser != this)
        return {.flags = GridTraversal::CellFlags::CannotStop};
    return MovingElement::CalculateTraversingCostInternal(traverser, willStopInCell);
}

void CharacterGhost::LookLikePlayer() {
    const AnimationModule* shown = player->Animation();
    if (!shown || !shown->visualRoot) return;
    Object& figure = Copy(*shown->visualRoot, &Owner());
    figure.transform.SetLocalScale(glm::abs(figure.transform.LocalScale()));  // the hero may be mirrored
    if (auto* look = figure.Get<PlayerSprite>()) look->SetIsGhost(true);
    Owner().Add<AnimationModule>([&](AnimationModule& module) {
        module.visualRoot = &figure;
        module.animations = shown->animations;
    });
}

void CharacterGhost::UpdateGhost() {
    const HeroPlan& plan = player->plan;
    // A path of fewer than two cells leads nowhere else, so the hero himself takes the planned
    // direction.
    if (plan.PathLength() < 2) {
        RemoveGhost();
        return player->SetDirection(player->GhostOrOwnDirection());
    }
    Cell& cell = plan.CellForPathNode(plan.PathLength() - 1);
    const glm::vec2 place = cell.HomeGrid().LocalPointForCell(cell);
    // A ghost that is already active keeps its position and speed, so a longer path doesn't throw
    // it back to its hero.
    if (!Owner().IsActive()) {  // it starts from its hero
        const glm::vec3 start = player->Owner().transform.LocalPosition();
        Owner().transform.SetLocalPosition(start);
        ghostSnapSpring.Reset(start);
        dragSpring.Reset(start);
        dragSpring.target = place;
        Owner().SetActive(true);
    }
    ghostSnapSpring.target = place;
    if (MainCell() != &cell) cell.AddElement(*this);
    // A second routine would advance the springs twice per frame.
    if (!following.IsRunning()) Start(Follow(), following);
    SetDirection(player->GhostOrOwnDirection());
}

void CharacterGhost::RemoveGhost() {
    if (Animation()) Animation()->OnWillDisable();
    Owner().SetActive(false);  // also takes it off the grid
}

void CharacterGhost::ResetGhost() {
    if (!MainCell()) return;
    isResetting = true;
    // While dragged, the figure is drawn between both springs, so the snap must start from the
    // drawn place or it would jump.
    ghostSnapSpring.position = Owner().transform.LocalPosition();
    dragSpring.Reset(ghostSnapSpring.target);
    if (!following.IsRunning()) Start(Follow(), following);
}

Routine CharacterGhost::Follow() {
    // Checked again after each frame, since the hero, the cell or the plan may be gone by then. A
    // reset keeps it running after planning has ended.
    while (player && MainCell() && (isResetting || player->plan.IsPlanning())) {
        Owner().transform.SetLocalPosition({Step(World::Current().time.Delta()), 0});
        co_await NextFrame();
    }
}

/// The ghost's next position.
glm::vec2 CharacterGhost::Step(float seconds) {
    constexpr float nearlyThere = 0.001f;  // as a squared distance
    const glm::vec2 home = ghostSnapSpring.target;
    const glm::vec2 snapping = ghostSnapSpring.Step(seconds);
    const HeroPlan& plan = player->plan;
    if (isResetting || plan.Mode() != PlanningMode::Movement || !plan.IsPlanningWith(player->touch)) {
        // Close enough means about 0.03 units, the root of 0.001. Then it lands exactly on the
        // cell, and clearing isResetting lets Follow end.
        const glm::vec2 rest = home - snapping;
        if (glm::dot(rest, rest) > nearlyThere) return snapping;
        isResetting = false;
        return home;
    }
    dragSpring.target = player->touch.DragTarget();
    const Grid& grid = *CurrentGrid();
    const glm::vec2 middle = grid.View().InverseTransformPoint(home);
    const glm::vec2 offset =
        grid.View().InverseTransformPoint((snapping + dragSpring.Step(seconds)) * 0.5f) - middle;
    // With the default 0.7, the reach is 0.35 of a cell. An offset of 0.7 cells is halved to that,
    // while a shorter one stays as it is, so a length of 0 is never a divisor.
    const float reach = grid.cellSize * 0.5f * dragMaxOffset, distance = glm::length(offset);
    return grid.View().TransformPoint(middle + offset * (distance > reach ? reach / distance : 1));
}

void CharacterGhost::ChangeIdle(AnimationType type) {
    if (Animation()) Animation()->ChangeIdle(type);
}

}  // namespace quib
