#pragma once

#include "battle/enemies/bosses/velloquet/SpyBossElement.h"

namespace quib {

/// A place that gets another wall each time Velloquet makes a maze.
class SpyBossWallGroupElement : public CellElement {
public:
    /// Removes a wall at once. Kills it if it has hitpoints.
    static void Remove(CellElement& wall, CellElement& remover);

    /// Only its wall is in the way.
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement&, bool) override {
        return GridTraversal::DefaultCost;
    }

    Ref<Tracked> wallElements;  // a template or a group

protected:
    void OnAddedToCell() override;

private:
    void PhaseChanged(Phase from, Phase to);
    void ChangeWall();

    Ref<SpyBossElement> boss;  // set while the level runs
    Ref<CellElement> currentWall;

    BOOST_DESCRIBE_CLASS(SpyBossWallGroupElement, (CellElement), (wallElements), (), ())
};

}  // namespace quib
