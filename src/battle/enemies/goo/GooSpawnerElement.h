#pragma once

#include "battle/enemies/spawners/SpawnerElement.h"

namespace quib {

/// A spawner that works only while all of its cells are covered with goo.
class GooSpawnerElement : public SpawnerElement {
public:
    /// Those that are off.
    static std::vector<Ref<GooSpawnerElement>> DeactivatedSpawners();

    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell) override;

protected:
    bool ShouldTurnOn() const override;

private:
    BOOST_DESCRIBE_CLASS(GooSpawnerElement, (SpawnerElement), (), (), ())
};

}  // namespace quib
