#pragma once

#include <glm/vec2.hpp>

#include "battle/grid/Phase.h"
#include "battle/grid/view/GridSorting.h"
#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

class Grid;

/// Gives something that isn't an element the drawing order of a cell: a mark, an effect, a plant beside the
/// path. Code that places such an object also sorts it; what is in the level from the start sorts itself.
class GridSorted : public Component {
public:
    /// Works beyond the edge of the grid, too.
    void Sort(const Grid& grid, glm::ivec2 coords);

    GridSorting gridSorting = GridSorting::Default;
    GridSorting cellSorting = GridSorting::Default;  // the order within its cell

protected:
    void OnEnabled() override;

private:
    void PhaseChanged(Phase from, Phase to);

    bool isSorted = false;  // since it was enabled

    BOOST_DESCRIBE_CLASS(GridSorted, (Component), (gridSorting, cellSorting), (), ())
};

}  // namespace quib
