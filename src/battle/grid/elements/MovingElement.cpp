/*
 * Moves an element over the grid in two ways, by walking a path and by being pushed one cell, and
 * keeps its facing, visibility and last safe place up to date. MoveAlongPath is one long coroutine
 * that turns the element and awaits StepTo for each further cell; StepTo runs the hooks around the
 * glide. GlideTo moves only the picture, while Cell::AddElement changes the main cell. A wait can
 * end with the element gone or elsewhere, so its state is checked again afterwards. A push must be
 * started before it is committed or reset, and these steps share isBeingPushed and pushConfig.
 */
#include "battle/grid/elements/MovingElement.h"

#include <algorithm>

#include "battle/grid/elements/OutScreenTargets.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/traversal/FindPath.h"
#include "core/routines/Waiter.h"
#include "engine/data/Describe.h"
#include "presentation/effects/Dovarozuv.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(MovingElement)

namespace {

/// Plays during a walk. Also stops if the battle interrupts the walk, so nobody keeps treading on the spot.
class WalkAnimation {
public:
    WalkAnimation(AnimationModule* module, float speed) : module(module) {
        if (module) module->PlayAnimation(AnimationType::Move, true, speed);
    }
    // A copy would stop the animation in its own destructor while the walk still goes on.
    WalkAnimation(const WalkAnimation&) = delete;
    ~WalkAnimation() {
        if (module) module->StopAnimation(AnimationType::Move);
    }

private:
    // Tested again in the destructor, since the module may be destroyed during the walk.
    const Ref<AnimationModule> module;
};

}  // namespace

/// Lasts as long as the step, even if that is interrupted.
class MovingElement::Leaving {
public:
    explicit Leaving(MovingElement& element) : element(&element) { element.isLeavingCell = true; }
    Leaving(const Leaving&) = delete;
    ~Leaving() {
        if (element) element->isLeavingCell = false;
    }

private:
    const Ref<MovingElement> element;
};

void MovingElement::OnEnabled() {
    SetDirection(initialDirection);
    DyingElement::OnEnabled();
}

void MovingElement::OnAddedToGrid() {
    DyingElement::OnAddedToGrid();
    if (outScreenIcon != UIOutScreenIconType::None) OutScreenTargets::Current().RegisterTarget(*this);
}

void MovingElement::OnWillRemoveFromGrid() {
    DyingElement::OnWillRemoveFromGrid();
    // Does nothing for an element that was never registered, so its icon type need not be asked
    // for.
    OutScreenTargets::Current().RemoveTarget(*this);
    // CommitPushToNeighbor returns early once the element has no main cell, so the push state is
    // cleared here.
    EndPush();
}

void MovingElement::OnAddedToCell() {
    DyingElement::OnAddedToCell();
    // The old coordinates stay if the new place is unsafe, so KickOut still has somewhere to
    // return to. They are (0, 0) until a safe cell has been entered.
    if (MainCell() && IsSafeCell(*MainCell())) lastSafeCoords = MainCell()->coords;
}

void MovingElement::SetDirection(glm::ivec2 value) {
    Check(GridTraversal::ManhattanDistance({0, 0}, value) == 1, "{0} can't look in the direction ({1}, {2})",
          Owner().Name(), value.x, value.y);
    if (value == direction) return;
    direction = value;
    OnDirectionChanged(*this, value);
}

void MovingElement::SetIsVisible(bool value) {
    if (value == isVisible) return;
    isVisible = value;
    UpdateGhostOrSelfVisibility();
    OnVisibilityChanged(*this);
}

void MovingElement::UpdateGhostOrSelfVisibility() {
    const bool isShown = IsGhostOrSelfVisible();
    // Stores the new state and compares it with the old one, so a call without a change notifies
    // nobody. Hiding an element whose ghost is on the grid has no effect here, because the ghost
    // counts.
    if (std::exchange(wasGhostOrSelfVisible, isShown) != isShown) OnGhostOrSelfVisibilityChanged(*this);
}

Routine MovingElement::MoveTo(glm::ivec2 coords, float customSpeed) {
    if (!MainCell() || MainCell()->coords == coords) return {};
    const auto path = GridTraversal::DirectPath(MainCell()->coords, coords);
    return MoveAlongPath({path.begin(), path.end()}, customSpeed);
}

Routine MovingElement::MoveAlongPath(std::vector<glm::ivec2> path, float customSpeed, bool checkPath) {
    if (path.empty()) co_return;
    currentMoveSpeed = customSpeed != 0 ? customSpeed : moveSpeed;
    // Optional, so that the animation can end before moveEndEffect; on an early return it ends
    // with the coroutine. The clip is scaled to the walk: at speed 3 with moveUnitsPerSecond 1.5
    // it plays at 2. The lower bound of 0.01 prevents a division by zero.
    std::optional<WalkAnimation> animation(std::in_place, Animation(),
                                           currentMoveSpeed / std::max(moveUnitsPerSecond, 0.01f));
    co_await AwaitIfAny(WaitForEffect(moveStartEffect));

    bool isBlocked = false;
    // Index 0 is the cell it stands on. A path of that cell alone takes no step, but still plays
    // the start and end effects.
    for (size_t i = 1; i < path.size() && !isBlocked && !ShouldAbortPath(); ++i) {
        const Ref<Cell> cell = &CurrentGrid()->CellAt(path[i]);
        if (const glm::ivec2 ahead = path[i] - path[i - 1]; ahead != direction) {
            SetDirection(ahead);
            co_await AwaitIfAny(WaitForEffect(moveTurnEffect));
        }
        // Turning may have taken time, so what the loop condition found may no longer hold.
        if (ShouldAbortPath()) break;
        isBlocked = checkPath && !CanTraverseCell(*cell);
        if (isBlocked) {
            co_await OnPathBlocked(cell, int(i));
            // Unlike the other ways to abort, this one doesn't return: the loop ends through
            // isBlocked, and moveEndEffect still plays.
            OnPathAborted();
        } else {
            co_await StepTo(cell, i + 1 == path.size());
            // StepTo has no result, so the main cell has to tell whether the element arrived.
            if (MainCell() != cell) co_return OnPathAborted();
        }
    }
    // A blocked walk has already called OnPathAborted and must not do so twice.
    if (!isBlocked && ShouldAbortPath()) co_return OnPathAborted();
    animation.reset();
    co_await AwaitIfAny(WaitForEffect(moveEndEffect));
}

/// Each wait may take the element off the grid, or elsewhere. Nothing puts it back then.
Routine MovingElement::StepTo(Ref<Cell> cell, bool isLastCell) {
    const Ref<Cell> start = MainCell();
    auto isOver = [&] { return ShouldAbortPath() || MainCell() != start; };
    co_await AwaitIfAny(OnPathWillEnterCell(cell));
    if (isOver()) co_return;
    {
        // Its scope ends before OnPathEnterCell, so IsLeavingCell is false again when the element
        // joins the new cell. The early returns clear it as well.
        const Leaving step(*this);
        co_await GlideTo(cell->HomeGrid().LocalPointForCell(*cell), currentMoveSpeed);
        if (isOver()) co_return;
        co_await AwaitIfAny(cell->WaitBeforeAddElement(*this));
        if (isOver()) co_return;
    }
    co_await AwaitIfAny(OnPathEnterCell(cell, isLastCell));
    // The main cell has normally changed by now, so isOver would end each successful step here.
    if (ShouldAbortPath()) co_return;
    co_await AwaitIfAny(cell->WaitAfterAddElement(*this));
}

Routine MovingElement::OnPathEnterCell(Ref<Cell> target, bool) {
    target->AddElement(*this);
    return {};
}

Routine MovingElement::WaitForEffect(AnimationEffect& effect) {
    Component& target = Animation() ? static_cast<Component&>(*Animation()) : *this;
    const float lead = Dovarozuv::Perform(effect, target).lead;
    // The routine is empty if there is no lead, which is why callers wrap it in AwaitIfAny.
    return lead > 0 ? Waiter::WaitCoroutine(lead) : Routine();
}

Routine MovingElement::GlideTo(glm::vec3 place, float speed, float cells, EasingMethod easing) {
    if (!Check(speed > 0, "{0} can't move with the speed {1}", Owner().Name(), speed)) speed = 1;
    // With a cellSize of 2, half a cell at speed 4 takes 2 * 0.5 / 4 = 0.25 seconds, however far
    // away the place really is.
    const float seconds = CurrentGrid()->cellSize * cells / speed;
    return Animate::To(Owner(), seconds, "localPosition", place).Ease(easing).WaitForTweenDuration();
}

// The parameter hides the member of the same name: a push doesn't turn the element. The main cell
// stays the same in this first half, so the push can still be taken back.
Routine MovingElement::StartPushToNeighbor(glm::ivec2 direction, PushConfig config) {
    GridTraversal::ExpectDirection(direction);
    if (isBeingPushed) {
        LogError("Cannot start push: Push to {0} is already ongoing",
                 pushConfig.nextCell ? pushConfig.nextCell->Text() : "outside of grid");
        co_return;
    }
    if (!Check(MainCell(), "Cannot start push: {0} is not on the grid", Owner().Name())) co_return;
    const Grid& grid = *CurrentGrid();
    const glm::ivec2 coords = MainCell()->coords;
    isBeingPushed = true;
    pushConfig = config;
    // Replaces any nextCell that the caller passed. It is null outside the grid, which rules out
    // CommitPushToNeighbor but not ResetPushToNeighbor.
    pushConfig.nextCell = grid.TryCellAt(coords + direction);
    co_await GlideTo(grid.LocalMidPoint(coords, coords + direction), pushConfig.speed, 0.5f);
}

Routine MovingElement::CommitPushToNeighbor() {
    if (!Check(isBeingPushed, "Cannot commit push: No push was started")) co_return;
    const Ref<Cell> target = pushConfig.nextCell;
    if (!Check(bool(target), "Cannot commit push: Push is towards outside of grid")) co_return;
    target->AddElement(*this);
    co_await NextFrame();
    if (!MainCell()) co_return;  // it has died there
    // Glides to the main cell instead of the target, since arriving there may have sent the
    // element elsewhere.
    co_await GlideTo(CurrentGrid()->LocalPointForCell(*MainCell()), pushConfig.speed, 0.5f);
    EndPush();
}

Routine MovingElement::ResetPushToNeighbor() {
    if (!Check(isBeingPushed, "Cannot reset push: No push was started")) co_return;
    co_await GlideTo(CurrentGrid()->LocalPointForCell(*MainCell()), pushConfig.speed, 0.5f);
    EndPush();
}

void MovingElement::EndPush() {
    isBeingPushed = false;
    pushConfig = {};
}

DamageResult MovingElement::ApplyBumpDamage(CellElement& pusher, CellElement& target, int bumpDamage,
                                            DamageType bumpDamageType) {
    // The pushed element is the attacker and the pusher the origin. Crush and Stun are added to
    // the type that the caller chose.
    return target.ReceiveAttack({.damage = bumpDamage,
                                 .damageType = bumpDamageType | DamageType::Crush | DamageType::Stun,
                                 .origin = &pusher,
                                 .attacker = this});
}

void MovingElement::KickOut(CellElement&) {
    Cell* cell = CurrentGrid() ? CurrentGrid()->TryCellAt(lastSafeCoords) : nullptr;
    if (cell && CanTraverseCell(*cell)) {
        cell = &GridTraversal::CellToStopIn(*this, *cell);
        Animate::Stop(Owner(), "localPosition");  // it may still be sliding to where it can't stay
        cell->AddElement(*this);
        // Without this the picture would stay where the stopped tween left it.
        Owner().transform.SetLocalPosition(cell->HomeGrid().LocalPointForCell(*cell));
    } else if (Hitpoints()) {
        ElementAttack crush{.damage = std::numeric_limits<int>::max(), .damageType = DamageType::Crush};
        Hitpoints()->Damage(crush);
    }
}

bool MovingElement::IsSafeCell(const Cell& cell) const {
    auto isSafe = [](const Cell* part) {
        // An offset beyond the grid gives null, which makes the whole place unsafe, as does a door
        // under any covered cell.
        return part && std::ranges::none_of(part->Elements(), [](const Ref<CellElement>& element) {
                   return element->Is(ElementKind::Door);
               });
    };
    return isSafe(&cell) && std::ranges::all_of(multiCell, [&](glm::ivec2 offset) {
               return isSafe(cell.HomeGrid().TryCellAt(cell.coords + offset));
           });
}

}  // namespace quib
