#pragma once

#include <glm/vec2.hpp>

#include "battle/grid/view/GridSorting.h"
#include "core/Engine.h"

namespace quib {

/// How the battlefield is seen: rotated by 45 degrees and tilted, so that a cell is a diamond, with the first
/// one in the left corner. x goes down to the right, y up to the right.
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
    /// The cell size that the artwork is drawn for: a cell is then 2.56 wide and 1.81 high.
    static constexpr float pictureCellSize = 1.8101934f;

    GridView() = default;
    GridView(glm::ivec2 gridSize, float cellSize, float tiltDegrees);

    glm::vec2 PictureFromGrid(glm::vec2 place) const;
    glm::vec2 GridFromPicture(glm::vec2 place) const;

    glm::vec2 GridFromCell(glm::ivec2 coords) const { return glm::vec2(coords) * cellSize; }
    glm::vec2 PictureFromCell(glm::ivec2 coords) const { return PictureFromGrid(GridFromCell(coords)); }
    /// The nearest cell, even beyond the edge.
    glm::ivec2 CellFromGrid(glm::vec2 place) const;
    glm::ivec2 CellFromPicture(glm::vec2 place) const { return CellFromGrid(GridFromPicture(place)); }

    /// In degrees, for pictures that point right. Exact only for the tilt that the artwork is drawn for.
    static float AngleOnPicture(glm::ivec2 direction);

    /// The drawing order: cells lower on the picture are drawn later, and within a row those farther right.
    /// Each cell has five orders for its contents, chosen by the band and the fudge. Whatever is beyond the
    /// edge is behind or in front of all cells.
    int SortingOrder(glm::ivec2 coords, GridSorting band = GridSorting::Default, int fudge = 0) const;

private:
    int CellsBehind(glm::ivec2 coords) const;

    glm::ivec2 gridSize{0};
    float cellSize = pictureCellSize;
    float flatness = 1;  // how much the tilt shortens the vertical
};

}  // namespace quib
