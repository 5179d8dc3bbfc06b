#pragma once

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/view/AnimationPair.h"
#include "core/math/Spring.h"

namespace quib {

class PlayerElement;

/// Stands where its hero will stand at the end of his planned path, facing as he will. On the grid it counts
/// in his place, but nobody can hurt it. It is active while the path has at least two cells.
///
/// While a finger draws the path, the ghost follows it, but stays close to its cell and springs back there.
class CharacterGhost : public MovingElement {
public:
    ElementKind Kinds() const override { return ElementKind::PlayerGhost; }
    /// Free for its own hero. The other one may pass, but not stop there.
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell) override;
    DamageResult ReceiveAttack(ElementAttack) override { return DamageResult::Ignored; }

    /// Copies the hero's current look, but see-through.
    void LookLikePlayer();
    /// Called when the hero's path or direction has changed.
    virtual void UpdateGhost();
    void RemoveGhost();
    /// Returns to its cell, since the finger has let go of it or is turning it now.
    virtual void ResetGhost();
    void ChangeIdle(AnimationType type);

    Ref<PlayerElement> player;
    SpringImplicitVector2 dragSpring{.omega = 35, .zeta = 1};
    SpringImplicitVector2 ghostSnapSpring{.omega = 50, .zeta = 0.2f};
    float dragMaxOffset = 0.7f;  // in half cells

private:
    Routine Follow();
    glm::vec2 Step(float seconds);

    RoutineHandle following;
    bool isResetting = false;

    BOOST_DESCRIBE_CLASS(CharacterGhost, (MovingElement), (dragSpring, ghostSnapSpring, dragMaxOffset), (),
                         ())
};

}  // namespace quib
