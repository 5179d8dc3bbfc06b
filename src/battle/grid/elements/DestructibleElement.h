#pragma once

#include "battle/grid/elements/DyingElement.h"

namespace quib {

/// Something that breaks, and that some may walk through. That wears it out.
class DestructibleElement : public DyingElement {
public:
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell) override;

    bool playerCanCross = false;
    bool enemiesCanCross = false;
    int crossSelfDamage = 1;

protected:
    void OnAddedToCell() override;

private:
    void SomebodyCame(Cell&, CellElement& walker);

    BOOST_DESCRIBE_CLASS(DestructibleElement, (DyingElement),
                         (playerCanCross, enemiesCanCross, crossSelfDamage), (), ())
};

}  // namespace quib
