#include "battle/grid/view/GridView.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace quib {

constexpr float halfTurn = std::numbers::sqrt2_v<float> / 2;  // sine and cosine of 45 degrees

GridView::GridView(glm::ivec2 gridSize, float cellSize, float tiltDegrees)
    : gridSize(gridSize),
      cellSize(cellSize),
      flatness(std::sin(tiltDegrees * std::numbers::pi_v<float> / 180)) {}

glm::vec2 GridView::TransformPoint(glm::vec2 internalPoint) const {
    const float x = internalPoint.x, y = internalPoint.y;
    return {(x + y) * halfTurn, (y - x) * halfTurn * flatness};
}

glm::vec2 GridView::InverseTransformPoint(glm::vec2 localPoint) const {
    const float up = flatness == 0 ? 0 : localPoint.y / flatness;  // seen edge-on, it has no height
    return {(localPoint.x - up) * halfTurn, (localPoint.x + up) * halfTurn};
}

glm::ivec2 GridView::CoordsForPoint(glm::vec2 internalPoint) const {
    return {std::floor(internalPoint.x / cellSize + 0.5f), std::floor(internalPoint.y / cellSize + 0.5f)};
}

float GridView::AngleOnPicture(glm::ivec2 direction) {
    constexpr float slope = 35.26f;  // of the grid's lines
    if (direction.y != 0) return direction.y > 0 ? slope : slope - 180;
    return direction.x > 0 ? -slope : 180 - slope;
}

int GridView::SortingOrderForCell(glm::ivec2 coords, GridSorting band, int fudge) const {
    constexpr int behindAll = -1, beforeAll = 32767;
    const bool isInside = coords.x >= 0 && coords.y >= 0 && coords.x < gridSize.x && coords.y < gridSize.y;
    if (!isInside) return coords.x >= 0 && coords.y <= 0 ? beforeAll : behindAll;
    return 5 * BaseSortOrder(coords) + 2 + int(band) + fudge;
}

/// The rows of the picture are the diagonals of the grid. Counts the cells in the rows above, then those
/// before this one in its row.
int GridView::BaseSortOrder(glm::ivec2 coords) const {
    const auto [shorter, longer] = std::minmax(gridSize.x, gridSize.y);
    const int rows = coords.x - coords.y + gridSize.y - 1;
    auto sumUpTo = [](int last) { return last * (last + 1) / 2; };
    int cells = sumUpTo(std::min(rows, shorter));                                    // rows grow by a cell,
    cells += shorter * std::clamp(rows - shorter, 0, longer - shorter);              // stay as they are
    if (rows > longer) cells += shorter * (rows - longer) - sumUpTo(rows - longer);  // and shrink again
    return cells + std::min(coords.x, coords.y);
}

}  // namespace quib
