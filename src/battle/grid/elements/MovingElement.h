#pragma once

#include "battle/grid/ActionPatternType.h"
#include "battle/grid/attacks/PushConfig.h"
#include "battle/grid/elements/DyingElement.h"
#include "battle/grid/elements/UIOutScreenIconType.h"
#include "battle/grid/modules/AnimationEffect.h"
#include "battle/grid/view/Orientable.h"
#include "tween/Easing.h"

namespace quib {

/// An element that faces a direction, walks from cell to cell and can be pushed: heroes, monsters, cubes.
/// When its main cell changes depends on the move: at the end of a step along a path, as heroes walk; at its
/// beginning for monsters in their turn; and half way when it is pushed.
class MovingElement : public DyingElement, public Orientable {
public:
    void SetDirection(glm::ivec2 value) override;

    bool IsVisible() const { return isVisible; }
    void SetIsVisible(bool value);
    Multicast<MovingElement&> OnVisibilityChanged;

    // While the player plans, a hero has a ghost that stands where he will stand. While the ghost is on the
    // grid, it counts in his place.

    virtual MovingElement* Ghost() const { return nullptr; }
    MovingElement& GhostOrSelf() { return Ghost() && Ghost()->MainCell() ? *Ghost() : *this; }
    Cell* GhostOrOwnCell() { return GhostOrSelf().MainCell(); }
    /// A hero can also plan to turn on the spot, without a ghost.
    glm::ivec2 GhostOrOwnDirection() override { return GhostOrSelf().Direction(); }
    bool IsGhostOrSelfVisible() { return GhostOrSelf().IsVisible(); }
    Multicast<MovingElement&> OnGhostOrSelfVisibilityChanged;

    /// For heroes: disables these attacks on behalf of `because`, replacing what it disabled before. An
    /// attack is available again once no object disables it any more.
    virtual void DisableAttacks(const Tracked& /*because*/, ActionPatternMask /*patterns*/) {}

    // Walking. The routines have to be awaited or started.

    /// Walks from neighbour to neighbour. The path starts with the current cell. For each other cell:
    ///
    /// - it turns, with moveTurnEffect
    /// - if the path is checked and the cell can't be entered: OnPathBlocked, OnPathAborted, and it stops
    /// - OnPathWillEnterCell, then it glides there
    /// - the cell's OnBeforeElementAdded
    /// - OnPathEnterCell, which adds it to the cell
    /// - the cell's OnAfterElementAdded
    ///
    /// Each step may take time. If one takes the element off the grid, or elsewhere, the walk ends with
    /// OnPathAborted.
    ///
    /// The speed is in units per second. 0 means moveSpeed.
    Routine MoveAlongPath(std::vector<glm::ivec2> path, float customSpeed = 0, bool checkPath = false);
    /// Walks straight there, through whatever is in the way. Empty if it is already there.
    Routine MoveTo(glm::ivec2 coords, float customSpeed = 0);

    /// Moves only the picture, in a straight line. `speed` is in units per second, and it takes as long as
    /// `cells` cells would.
    Routine GlideTo(glm::vec3 place, float speed, float cells = 1, EasingMethod easing = Easing::Linear);
    /// Plays the effect on its AnimationModule, if any, and waits for the impact. Empty if that is now.
    Routine WaitForEffect(AnimationEffect& effect);

    // Being pushed by one cell: the first half of the way, then either the second half or back.

    Routine StartPushToNeighbor(glm::ivec2 direction, PushConfig config);
    Routine CommitPushToNeighbor();
    Routine ResetPushToNeighbor();
    bool IsBeingPushed() const { return isBeingPushed; }
    const PushConfig& CurrentPushConfig() const { return pushConfig; }

    virtual void OnStartPush() {}
    virtual void OnEndPush() {}
    /// Called when it was pushed into the target.
    virtual DamageResult ApplyBumpDamage(CellElement& pusher, CellElement& target, int bumpDamage,
                                         DamageType bumpDamageType);

    /// Called when it can no longer stay where it is, as in a closing door. Returns it to its last safe cell,
    /// or kills it if that isn't possible.
    virtual void KickOut(CellElement& kicker);
    /// Whether it is in the middle of a step out of its cell, and can stay there for that long.
    bool IsLeavingCell() const { return isLeavingCell; }

    /// Called when a dash takes it across this cell. Empty if there is nothing to wait for.
    virtual Routine OnTraverseCell(Ref<Cell> /*cell*/) { return {}; }

    glm::ivec2 EffectDirection() const override { return direction; }

    glm::ivec2 initialDirection{0, -1};
    float moveSpeed = 1;           // in units per second
    float moveUnitsPerSecond = 1;  // the speed that its clip was made for
    WeightClass weight = WeightClass::Medium;
    AnimationEffect moveStartEffect;
    AnimationEffect moveTurnEffect;  // only during a walk
    AnimationEffect moveEndEffect;
    UIOutScreenIconType outScreenIcon = UIOutScreenIconType::None;  // must be set before it enters the grid

protected:
    void OnEnabled() override;
    void OnAddedToGrid() override;
    void OnWillRemoveFromGrid() override;
    void OnAddedToCell() override;

    virtual bool ShouldAbortPath() const { return !MainCell(); }
    virtual Routine OnPathWillEnterCell(Ref<Cell> /*target*/) { return {}; }
    virtual Routine OnPathEnterCell(Ref<Cell> target, bool isLastCell);
    virtual void OnPathAborted() {}
    virtual Routine OnPathBlocked(Ref<Cell> /*blockingCell*/, int /*pathIndex*/) { return {}; }

    /// Notifies listeners of a change. For heroes whose ghost has appeared, disappeared or changed.
    void UpdateGhostOrSelfVisibility();

    /// Whether KickOut may return the element to this cell.
    virtual bool IsSafeCell(const Cell& cell) const;

    float currentMoveSpeed = 0;  // of the current walk; hooks may change it for the next steps

private:
    class Leaving;
    Routine StepTo(Ref<Cell> cell, bool isLastCell);
    void EndPush();

    bool isLeavingCell = false;
    bool isVisible = true;
    bool wasGhostOrSelfVisible = true;  // when listeners were last notified
    bool isBeingPushed = false;
    PushConfig pushConfig;
    glm::ivec2 lastSafeCoords{0};

    BOOST_DESCRIBE_CLASS(MovingElement, (DyingElement),
                         (initialDirection, moveSpeed, moveUnitsPerSecond, weight, moveStartEffect,
                          moveTurnEffect, moveEndEffect, outScreenIcon),
                         (), ())
};

}  // namespace quib
