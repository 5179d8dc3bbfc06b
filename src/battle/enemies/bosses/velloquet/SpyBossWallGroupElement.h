#pragma once

#include "battle/enemies/bosses/velloquet/SpyBossElement.h"

namespace quib {

/// A place whose wall is another one each time Velloquet makes a maze.
class SpyBossWallGroupElement : public CellElement {
public:
    /// Takes a wall away at once: one with hitpoints dies of it.
    static void Remove(CellElement& wall, CellElement& remover);

    Ref<Tracked> wallElements;  // a template or a group

protected:
    void OnAddedToCell() override;

private:
    void PhaseChanged(Phase from, Phase to);
    void ChangeWall();

    Ref<SpyBossElement> boss;  // while the level lasts
    Ref<CellElement> currentWall;

    BOOST_DESCRIBE_CLASS(SpyBossWallGroupElement, (CellElement), (wallElements), (), ())
};

}  // namespace quib
