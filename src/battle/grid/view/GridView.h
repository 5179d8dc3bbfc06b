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
/// Cells have coords. Internal points lie on the grid: coords times the size of a cell. Local points lie on
/// the picture, in units of the grid's object, whose origin is the middle of the first cell.
class GridView {
public:
    /// The cell size that the artwork is drawn for: a cell is then 2.56 wide and 1.81 high.
    static constexpr float pictureCellSize = 1.8101934f;

    GridView() = default;
    GridView(glm::ivec2 gridSize, float cellSize, float tiltDegrees);

    glm::vec2 TransformPoint(glm::vec2 internalPoint) const;
    glm::vec2 InverseTransformPoint(glm::vec2 localPoint) const;

    glm::vec2 InternalPointForCell(glm::ivec2 coords) const { return glm::vec2(coords) * cellSize; }
    glm::vec2 LocalPointForCell(glm::ivec2 coords) const {
        return TransformPoint(InternalPointForCell(coords));
    }
    /// The nearest cell, even beyond the edge.
    glm::ivec2 CoordsForPoint(glm::vec2 internalPoint) const;
    glm::ivec2 CoordsForLocalPoint(glm::vec2 localPoint) const {
        return CoordsForPoint(InverseTransformPoint(localPoint));
    }

    /// In degrees, for pictures that point right. Exact only for the tilt that the artwork is drawn for.
    static float AngleOnPicture(glm::ivec2 direction);

    /// The drawing order: cells lower on the picture are drawn later, and within a row those farther right.
    /// Each cell has five orders for its contents, chosen by the band and the fudge. Whatever is beyond the
    /// edge is behind or in front of all cells.
    int SortingOrderForCell(glm::ivec2 coords, GridSorting band = GridSorting::Default, int fudge = 0) const;

private:
    int BaseSortOrder(glm::ivec2 coords) const;

    glm::ivec2 gridSize{0};
    float cellSize = pictureCellSize;
    float flatness = 1;  // how much the tilt shortens the vertical
};

}  // namespace quib
