#pragma once

#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/modules/AnimationEffect.h"

namespace quib {

/// Comes out of the floor under whoever steps on it.
class ArenaTrap : public DummyElement {
public:
    ElementKind Kinds() const override { return ElementKind::Trap; }

    /// One may go there, but had better go round.
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement&, bool) override {
        return {.pathfinding = 4};
    }

    int damage = 10;
    AnimationEffect strike;

protected:
    void OnAddedToCell() override;

private:
    void SomebodyCame(Cell&, CellElement& visitor);
    Routine Strike();

    RoutineHandle striking;

    BOOST_DESCRIBE_CLASS(ArenaTrap, (DummyElement), (damage, strike), (), ())
};

}  // namespace quib
