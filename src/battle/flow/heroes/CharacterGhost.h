#pragma once

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/view/AnimationPair.h"
#include "core/math/Spring.h"

namespace quib {

class PlayerElement;

/// Stands where its hero will stand at the end of his planned path, and looks as he will look. On the grid it
/// counts in his place; nobody can hurt it. It is there while the path has at least two cells.
///
/// It hangs on the finger that draws the path, but doesn't stray far from its cell, and jumps back there.
class CharacterGhost : public MovingElement {
public:
    ElementKind Kinds() const override { return ElementKind::PlayerGhost; }
    /// For its own hero. The other one may pass it, but not stop there.
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell) override;
    DamageResult ReceiveAttack(ElementAttack) override { return DamageResult::Ignored; }

    /// It is see-through, but otherwise looks as its hero does now.
    void LookLikePlayer();
    /// The hero's path or direction has changed.
    virtual void UpdateGhost();
    void RemoveGhost();
    /// Back into its cell: the finger that has drawn it has let go, or turns it now.
    virtual void ResetGhost();
    void ChangeIdle(AnimationType type);

    Ref<PlayerElement> player;
    SpringImplicitVector2 dragSpring{.omega = 35, .zeta = 1};
    SpringImplicitVector2 ghostSnapSpring{.omega = 50, .zeta = 0.2f};
    float dragMaxOffset = 0.7f;  // in halves of a cell

private:
    Routine Follow();
    glm::vec2 Step(float seconds);

    RoutineHandle following;
    bool isResetting = false;

    BOOST_DESCRIBE_CLASS(CharacterGhost, (MovingElement), (dragSpring, ghostSnapSpring, dragMaxOffset), (),
                         ())
};

}  // namespace quib
