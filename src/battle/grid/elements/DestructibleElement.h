#pragma once

#include "battle/grid/elements/DyingElement.h"

namespace quib {

/// An obstacle that breaks, and wears out when somebody walks through its main cell.
class DestructibleElement : public DyingElement {
public:
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell) override;

    bool playerCanCross = false;
    bool enemiesCanCross = false;
    int crossSelfDamage = 1;

protected:
    void OnAddedToCell() override;

private:
    void ElementEntered(Cell& cell, CellElement& walker);

    BOOST_DESCRIBE_CLASS(DestructibleElement, (DyingElement),
                         (playerCanCross, enemiesCanCross, crossSelfDamage), (), ())
};

}  // namespace quib
