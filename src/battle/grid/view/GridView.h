#pragma once

#include <glm/vec2.hpp>

#include "battle/grid/view/GridSorting.h"
#include "core/Engine.h"

namespace quib {

/// How the battlefield is seen: turned by half a right angle and tilted, so that a cell is a diamond, the
/// first one at the left corner. x goes down to the right, y up to the right.
///
///           (0,2)
///       (0,1)   (1,2)
///     (0,0) (1,1)   (2,2)
///       (1,0)   (2,1)
///           (2,0)
///
/// Cells are counted; places on the grid are cells times their size; places on the picture are flat, in units
/// of the grid's object, whose origin is the middle of the first cell.
class GridView {
public:
    /// The size for which the pictures are drawn: then a cell is 2.56 wide and 1.81 high.
    static constexpr float pictureCellSize = 1.8101934f;

    GridView() = default;
    GridView(glm::ivec2 gridSize, float cellSize, float tiltDegrees);

    glm::vec2 PictureFromGrid(glm::vec2 place) const;
    glm::vec2 GridFromPicture(glm::vec2 place) const;

    glm::vec2 GridFromCell(glm::ivec2 coords) const { return glm::vec2(coords) * cellSize; }
    glm::vec2 PictureFromCell(glm::ivec2 coords) const { return PictureFromGrid(GridFromCell(coords)); }
    /// The nearest one, also beyond the edge.
    glm::ivec2 CellFromGrid(glm::vec2 place) const;
    glm::ivec2 CellFromPicture(glm::vec2 place) const { return CellFromGrid(GridFromPicture(place)); }

    /// In degrees, for what is drawn pointing to the right. Right for the tilt with which pictures are made.
    static float AngleOnPicture(glm::ivec2 direction);

    /// Who is drawn over whom: cells that are lower on the picture, and in a row those farther right. Each
    /// has five orders for what is in it, the band and a fudge choosing among them. Beyond the edge all is
    /// either behind or in front.
    int SortingOrder(glm::ivec2 coords, GridSorting band = GridSorting::Default, int fudge = 0) const;

private:
    int CellsBehind(glm::ivec2 coords) const;

    glm::ivec2 gridSize{0};
    float cellSize = pictureCellSize;
    float flatness = 1;  // how much shorter the tilt makes what goes up
};

}  // namespace quib
