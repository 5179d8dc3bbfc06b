#pragma once

#include <glm/vec2.hpp>

#include "battle/grid/Phase.h"
#include "battle/grid/view/GridSorting.h"
#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

class Grid;

/// Draws something that is no element in the order of a cell: a mark, an effect, a plant beside the path. The
/// code that places it sorts it; what lies in the level from the start sorts itself when the level starts.
class GridSorted : public Component {
public:
    /// Also beyond the edge of the grid.
    void Sort(const Grid& grid, glm::ivec2 coords);

    GridSorting gridSorting = GridSorting::Default;
    GridSorting cellSorting = GridSorting::Default;  // before or behind others in its cell

protected:
    void OnEnabled() override;

private:
    void PhaseChanged(Phase from, Phase to);

    bool isSorted = false;  // since it was enabled

    BOOST_DESCRIBE_CLASS(GridSorted, (Component), (gridSorting, cellSorting), (), ())
};

}  // namespace quib
