#pragma once

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/modules/AnimationPair.h"

namespace quib {

class PlayerElement;

/// Stands where its hero will stand at the end of his planned path, and looks as he will look. On the grid it
/// counts in his place; nobody can hurt it. It is there while the path has at least two cells.
class CharacterGhost : public MovingElement {
public:
    ElementKind Kinds() const override { return ElementKind::PlayerGhost; }
    /// For its own hero. The other one may pass it, but not stop there.
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell) override;
    DamageResult ReceiveAttack(ElementAttack) override { return DamageResult::Ignored; }

    /// The hero's path or direction has changed.
    virtual void UpdateGhost();
    void RemoveGhost();
    /// Back into its cell: the finger that has drawn it has let go, or turns it now.
    virtual void ResetGhost() {}
    void ChangeIdle(AnimationType type);

    Ref<PlayerElement> player;

private:
    BOOST_DESCRIBE_CLASS(CharacterGhost, (MovingElement), (), (), ())
};

}  // namespace quib
