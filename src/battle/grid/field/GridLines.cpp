/*
 * Slides an element along a line from its main cell, adding up what each cell costs, so the limit
 * counts steps and not cells.
 */
#include "battle/grid/field/GridLines.h"

#include <limits>

#include "battle/grid/field/CellElement.h"

namespace quib::GridTraversal {

Cell* SweepTest(CellElement& element, glm::ivec2 direction, int maxDistance, int* actualDistance) {
    int64_t distance = 0;
    constexpr int anyNumberOfCells = std::numeric_limits<int>::max();  // some may cost no steps
    Cell* reached = Raycast(*element.MainCell(), direction, anyNumberOfCells, [&](Cell& cell) {
        if (distance >= maxDistance) return false;
        // With 3 steps and cells costing 2 each, the second raises the sum to 4 and stops the
        // line.
        distance += element.CostForTraversingCell(cell, true).step;
        return distance <= maxDistance;
    });
    if (actualDistance) *actualDistance = int(std::min<int64_t>(distance, std::numeric_limits<int>::max()));
    return reached;
}

}  // namespace quib::GridTraversal
