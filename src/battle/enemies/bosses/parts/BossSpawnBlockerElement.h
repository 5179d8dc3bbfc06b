#pragma once

#include "battle/grid/elements/DummyElement.h"

namespace quib {

/// Monsters that a boss calls never appear here. Those on the grid already may pass.
class BossSpawnBlockerElement : public DummyElement {
public:
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool) override {
        return traverser.MainCell() ? GridTraversal::DefaultCost : GridTraversal::ImpassableCost;
    }

private:
    BOOST_DESCRIBE_CLASS(BossSpawnBlockerElement, (DummyElement), (), (), ())
};

}  // namespace quib
