#pragma once

#include "battle/flow/heroes/Profile.h"
#include "battle/grid/field/CellElement.h"

namespace quib {

/// One of the heroes can pass it, but not stop there. To all others it is a wall.
class ShadowWallElement : public CellElement {
public:
    ElementKind Kinds() const override { return ElementKind::ShadowWall; }
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell) override;

    Ref<PlayerProfile> letPass;
    bool letMinionsPass = false;

private:
    BOOST_DESCRIBE_CLASS(ShadowWallElement, (CellElement), (letPass, letMinionsPass), (), ())
};

}  // namespace quib
