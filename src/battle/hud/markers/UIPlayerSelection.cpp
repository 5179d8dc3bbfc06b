/*
 * Drives the marker at a hero's place through its states, each with an idle clip and some with a
 * clip that leads into it. Once the level is ready, events of the hero, his plan and the selection
 * choose the state and update the position. Two pointers show directions: one jumps to the planned
 * direction on events, and the other is eased by OnFrame, which works only in State::Rotation. The
 * player must be set before LevelReady, or nothing is subscribed.
 */
#include "battle/hud/markers/UIPlayerSelection.h"

#include <algorithm>
#include <cmath>

#include "battle/flow/heroes/HeroBattle.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridSorted.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/hud/markers/UIAttackDirection.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "presentation/animation/SpriteAnimationPlayer.h"

namespace quib {

REGISTER_COMPONENT(UIPlayerSelection)

/// The shorter turn from one angle to the other, in degrees.
static float Turn(float from, float to) {
    // The remainder lies between -180 and 180. From 350 to 10 the difference is -340, and the
    // result is 20.
    return std::remainder(to - from, 360.0f);
}

void UIPlayerSelection::OnEnabled() {
    animator = Owner().Get<SpriteAnimationPlayer>();
    if (!animator) animator = &Owner().Add<SpriteAnimationPlayer>();
    // Filled only once, so enabling this again doesn't list the sorters twice.
    if (sorters.empty())
        for (GridSorted* sorter : Owner().AllInChildren<GridSorted>(Include::All))
            sorters.push_back(sorter);
    SetIdle(notSelectableIdle);
    if (rotationFill) rotationFill->SetActive(false);
    Battle().OnLevelReady(this, &UIPlayerSelection::LevelReady);
}

void UIPlayerSelection::OnDisabled() {
    if (GridBattle* battle = GridBattle::Main())
        battle->RetireOnLevelReady(this, &UIPlayerSelection::LevelReady);
}

void UIPlayerSelection::LevelReady() {
    if (!Check(bool(player), "UIPlayerSelection LevelStart: Player is null ({0})", !player)) return;
    WhileEnabled(player->OnCanBeSelectedChanged, &UIPlayerSelection::CanBeSelectedChanged);
    if (HeroSelection* selection = HeroBattle::Current().Selection())
        WhileEnabled(selection->OnSelectionChanged, &UIPlayerSelection::SelectionChanged);
    WhileEnabled(player->plan.OnModeChange, &UIPlayerSelection::ModeChanged);
    WhileEnabled(player->plan.OnPathChanged, &UIPlayerSelection::PathChanged);
    WhileEnabled(player->plan.OnPathApplied, &UIPlayerSelection::PathChanged);
    WhileEnabled(player->OnCellChanged, &UIPlayerSelection::CellChanged);
    WhileEnabled(player->OnDirectionChanged, &UIPlayerSelection::DirectionChanged);
    WhileEnabled(player->OnLockChanged, &UIPlayerSelection::LockChanged);
    // A joint attack may turn him without a change of his path.
    WhileEnabled(HeroBattle::Current().heroes.OnAttacksMarked, &UIPlayerSelection::UpdateRotation);
    // The events only report later changes, so the first position and direction are set here.
    UpdatePosition();
    UpdateRotation();
}

void UIPlayerSelection::SetIdle(const Ref<SpriteClip>& clip) {
    if (animator) animator->PlayIdle(clip);
}

void UIPlayerSelection::PlayOnce(const Ref<SpriteClip>& clip) {
    if (animator) animator->Play(clip);
}

void UIPlayerSelection::SetState(State value) {
    // The former state decides whether a leading clip fits. Coming back from State::Rotation to
    // State::Selected, for example, goes straight to the idle clip, as `toSelected` is meant for a
    // hero who wasn't selected.
    const State before = std::exchange(state, value);
    switch (value) {
        case State::NotSelectable: SetIdle(notSelectableIdle); break;
        case State::NotSelected:
            PlayOnce(toNotSelected);
            SetIdle(notSelectedIdle);
            break;
        case State::Selected:
            if (before == State::NotSelected) PlayOnce(toSelected);
            SetIdle(selectedIdle);
            UpdateRotation();
            break;
        case State::Rotation:
            if (before == State::Selected) PlayOnce(toRotation);
            SetIdle(rotationIdle);
            // Starts at the present angles of the touch and without speed. Otherwise the pointer
            // would swing over from where the last rotation left it.
            currentAngle = player->touch.CurrentAngle();
            currentDragAngle = player->touch.DragAngle();
            angleSpeed = dragSpeed = {};
            if (rotationFill) rotationFill->transform.SetLocalScale(glm::vec3(rotationFillSize.min));
            break;
        case State::Movement:
            if (before == State::Rotation) PlayOnce(toMovement);
            SetIdle(movementIdle);
            break;
    }
    // Done for every state, so that the fill and the ways disappear however the rotation ends.
    if (rotationFill) rotationFill->SetActive(value == State::Rotation);
    if (ways) ways->Owner().SetActive(value == State::Rotation);
}

bool UIPlayerSelection::IsSelected() const {
    const HeroSelection* selection = HeroBattle::Current().Selection();
    return selection && selection->Selected() == player;
}

void UIPlayerSelection::CanBeSelectedChanged(PlayerElement&) {
    const bool was = state != State::NotSelectable;
    // Compares with the state shown, so a repeated event neither restarts a clip nor throws a hero
    // out of State::Rotation or State::Movement.
    if (player->CanBeSelected() == was) return;
    SetState(was ? State::NotSelectable : IsSelected() ? State::Selected : State::NotSelected);
}

void UIPlayerSelection::SelectionChanged(PlayerElement*, PlayerElement* to) {
    if (to == player)
        SetState(State::Selected);
    else if (player->CanBeSelected())
        SetState(State::NotSelected);
}

void UIPlayerSelection::ModeChanged(PlannedMove&, PlanningMode mode) {
    if (!IsSelected()) return;
    if (mode == PlanningMode::Direction) return SetState(State::Rotation);
    if (mode == PlanningMode::Movement) return SetState(State::Movement);
    // Any other mode leads back to State::Selected, unless the selection is locked. A locked hero
    // keeps the state he has.
    if (!HasAny(player->Lock(), PlayerLocking::Selection)) SetState(State::Selected);
}

void UIPlayerSelection::LockChanged(PlayerElement&) {
    constexpr PlayerLocking both = PlayerLocking::Selection | PlayerLocking::NoAutomaticDeselect;
    // Both flags have to be set. One of them alone changes nothing here.
    if ((player->Lock() & both) == both) SetState(State::NotSelectable);
}

void UIPlayerSelection::PathChanged(PlannedMove&) {
    UpdatePosition();
    UpdateRotation();
}

void UIPlayerSelection::DirectionChanged(MovingElement&, glm::ivec2) {
    // Elsewhere a turn of the hero is ignored, but changes of the path and marked attacks still
    // update the pointer in every state.
    if (state == State::Selected) UpdateRotation();
}

void UIPlayerSelection::UpdatePosition() {
    // The marker follows the ghost if there is one, and so shows where the plan leads. Without a
    // cell it stays where it was.
    const Cell* cell = player->GhostOrOwnCell();
    if (!cell) return;
    Owner().transform.SetWorldPosition(cell->HomeGrid().WorldPointForCell(*cell));
    for (const Ref<GridSorted>& sorter : sorters)
        if (sorter) sorter->Sort(cell->HomeGrid(), cell->coords);
}

float UIPlayerSelection::PlannedAngle() const {
    return GridTraversal::AngleForDirection(player->GhostOrOwnDirection());
}

/// The field is turned by 45 degrees, and the pointers are drawn pointing up.
static void TurnTo(const Ref<Object>& pointer, float angle) {
    // At 135 degrees the pointer stays as drawn, and at 180 it is turned by 45.
    if (pointer) pointer->transform.SetLocalAngle(angle - 135);
}

void UIPlayerSelection::UpdateRotation() {
    if (player) TurnTo(currentRotation, PlannedAngle());
}

void UIPlayerSelection::OnFrame() {
    if (state != State::Rotation || !player) return;
    if (ways) ways->SetDirection(player->GhostOrOwnDirection());
    const float seconds = World::Current().time.Delta();
    auto follow = [&](float& angle, float target, SmoothDamp<float>& speed, float smoothing) {
        // The target is first expressed as the nearest equal angle. From 350 to 10 it becomes 370,
        // so the pointer passes 360 instead of turning all the way back. The angle may grow beyond
        // 360, which Turn can handle.
        angle = speed.Step(angle, angle + Turn(angle, target), smoothing, seconds);
    };
    const PlayerTouchMovement& touch = player->touch;
    // While something other than the touch steers the plan, the angles of the touch don't describe
    // it. The pointer then follows the planned direction.
    if (player->plan.Adapter() && player->plan.Adapter() != &touch) {
        follow(currentAngle, PlannedAngle(), angleSpeed, rotationSnapSmoothing);
        return TurnTo(rotation, currentAngle);
    }
    follow(currentAngle, touch.CurrentAngle(), angleSpeed, rotationSnapSmoothing);
    follow(currentDragAngle, touch.DragAngle(), dragSpeed, rotationDragSmoothing);
    if (rotationFill)
        rotationFill->transform.SetLocalScale(
            glm::vec3(rotationFillSize.ValueAt(touch.DirectionToMovement())));
    // Sets how far the pointer may leave the snapped angle for the finger's. With 90 and 130
    // degrees, a freedom of 0.25 gives 100. At 0 it ignores the drag, and at 1 it follows it
    // fully.
    const float freedom = std::clamp(rotationDragFreedom, 0.0f, 1.0f);
    TurnTo(rotation, currentAngle + freedom * Turn(currentAngle, currentDragAngle));
}

}  // namespace quib
