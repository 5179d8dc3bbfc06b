#pragma once

#include "battle/flow/heroes/Profile.h"
#include "battle/grid/field/CellElement.h"

namespace quib {

/// Lets one of the heroes pass, but not stop there. To all others it is a wall, except perhaps to minions.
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
