#pragma once

#include "battle/grid/ActionPatternType.h"
#include "battle/grid/attacks/PushConfig.h"
#include "battle/grid/elements/DyingElement.h"
#include "battle/grid/elements/UIOutScreenIconType.h"
#include "battle/grid/modules/AnimationEffect.h"
#include "battle/grid/view/Turning.h"
#include "tween/Easing.h"

namespace quib {

/// An element that looks along the grid, walks from cell to cell and can be pushed: heroes, monsters, cubes.
/// Its main cell changes at the end of a step when it walks along a path, as heroes do; at the beginning for
/// monsters in their turn; and half way when it is pushed.
class MovingElement : public DyingElement, public Turning {
public:
    void SetDirection(glm::ivec2 value) override;

    bool IsVisible() const { return isVisible; }
    void SetIsVisible(bool value);
    Multicast<MovingElement&> OnVisibilityChanged;

    // While its player plans, a hero has a ghost that stands where he will stand. As long as it is on the
    // grid, it counts in his place.

    virtual MovingElement* Ghost() const { return nullptr; }
    MovingElement& GhostOrSelf() { return Ghost() && Ghost()->MainCell() ? *Ghost() : *this; }
    Cell* GhostOrOwnCell() { return GhostOrSelf().MainCell(); }
    /// A hero can also plan to turn on the spot, without a ghost.
    glm::ivec2 GhostOrOwnDirection() override { return GhostOrSelf().Direction(); }
    bool IsGhostOrSelfVisible() { return GhostOrSelf().IsVisible(); }
    Multicast<MovingElement&> OnGhostOrSelfVisibilityChanged;

    /// For heroes: attacks that `because` takes away from them, until it is called again for that one. None
    /// gives them back, except those that something else has taken away.
    virtual void DisableAttacks(const Tracked& /*because*/, ActionPatternMask /*patterns*/) {}

    // Walking. Each of these is a routine to be awaited or started.

    /// From the cell where it stands, which comes first, from neighbour to neighbour. In this order for each:
    ///
    /// - it turns there, with moveTurnEffect
    /// - if the path is checked and it can't enter: OnPathBlocked and OnPathAborted, and the walk ends here
    /// - OnPathWillEnterCell, then it glides there
    /// - the cell's OnBeforeElementAdded
    /// - OnPathEnterCell, which puts it there
    /// - the cell's OnAfterElementAdded
    ///
    /// Each may take its time. If one takes it off the grid, the walk ends with OnPathAborted.
    ///
    /// The speed is in units per second, as cellSize is in units; 0 means moveSpeed.
    Routine MoveAlongPath(std::vector<glm::ivec2> path, float customSpeed = 0, bool checkPath = false);
    /// Straight there, through whatever is in the way. None if it stands there already.
    Routine MoveTo(glm::ivec2 coords, float customSpeed = 0);

    /// Moves only what is seen, in a straight line and at this speed in units per second. It takes as long as
    /// so many cells would.
    Routine GlideTo(glm::vec3 place, float speed, float cells = 1, EasingMethod easing = Easing::Linear);
    /// Plays it on its AnimationModule, if it has one, and waits for its impact. None if that is now.
    Routine WaitForEffect(AnimationEffect& effect);

    // Being pushed by one cell: the first half of the way, then the second half, or back.

    Routine StartPushToNeighbor(glm::ivec2 direction, PushConfig config);
    Routine CommitPushToNeighbor();
    Routine ResetPushToNeighbor();
    bool IsBeingPushed() const { return isBeingPushed; }
    const PushConfig& CurrentPushConfig() const { return pushConfig; }

    virtual void OnStartPush() {}
    virtual void OnEndPush() {}
    /// It was pushed into the target.
    virtual DamageResult ApplyBumpDamage(CellElement& pusher, CellElement& target, int bumpDamage,
                                         DamageType bumpDamageType);

    /// It can't stand where it is any longer, as in a door that closes. It goes back to where it was safe, or
    /// dies if it can't.
    virtual void KickOut(CellElement& kicker);

    /// A dash takes it across this cell. None if there is nothing to wait for.
    virtual Routine OnTraverseCell(Ref<Cell> /*cell*/) { return {}; }

    glm::ivec2 EffectDirection() const override { return direction; }

    glm::ivec2 initialDirection{0, -1};
    float moveSpeed = 1;           // in units per second
    float moveUnitsPerSecond = 1;  // the speed for which its clip was made
    WeightClass weight = WeightClass::Medium;
    AnimationEffect moveStartEffect;
    AnimationEffect moveTurnEffect;  // only while it walks
    AnimationEffect moveEndEffect;
    UIOutScreenIconType outScreenIcon = UIOutScreenIconType::None;  // known before it comes to the grid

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

    /// Tells if it has changed. For heroes, whose ghost has come, gone or changed.
    void UpdateGhostOrSelfVisibility();

    /// Whether it could be kicked out to there.
    virtual bool IsSafeCell(const Cell& cell) const;

    float currentMoveSpeed = 0;  // of this walk. Hooks may change that of the next steps.

private:
    Routine StepTo(Ref<Cell> cell, bool isLastCell);
    void EndPush();

    bool isVisible = true;
    bool wasGhostOrSelfVisible = true;  // when that was last told
    bool isBeingPushed = false;
    PushConfig pushConfig;
    glm::ivec2 lastSafeCoords{0};

    BOOST_DESCRIBE_CLASS(MovingElement, (DyingElement),
                         (initialDirection, moveSpeed, moveUnitsPerSecond, weight, moveStartEffect,
                          moveTurnEffect, moveEndEffect, outScreenIcon),
                         (), ())
};

}  // namespace quib
