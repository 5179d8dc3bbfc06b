/*
 * Places children by their index, one axis at a time. With free columns their number depends on
 * the inner width, so the width has to be set before the height is measured.
 */
#include "engine/ui/UiGrid.h"

#include <algorithm>
#include <cmath>

#include "engine/data/Describe.h"

namespace engine {

REGISTER_COMPONENT(UiGrid)

void UiGrid::SetCellSize(glm::vec2 value) {
    cellSize = value;
    Changed();
}

int UiGrid::ColumnCount(int items) {
    if (columns > 0) return columns;
    const float step = std::max(cellSize.x + spacing.x, 1.0f);
    // The last cell needs no gap after it, so one spacing is added: 320 wide with cells of 100 and
    // gaps of 10 gives 330 / 110 = 3 columns. The 0.01 keeps rounding errors from costing a
    // column.
    return std::clamp(int((InnerLength(0) + spacing.x + 0.01f) / step), 1, std::max(items, 1));
}

LayoutSize UiGrid::Measure(int axis) {
    const int items = int(Items().size());
    int count = ColumnCount(items), least = count;
    if (axis == 0 && columns == 0) {
        least = 1;
        // Ten items prefer 4 columns, as the root of 10 is about 3.2.
        count = int(std::ceil(std::sqrt(float(items))));  // nearly a square
    } else if (axis == 1) {
        // Rounds up: 7 items in 3 columns need 3 rows.
        least = count = (items + count - 1) / count;
    }
    auto length = [&](int cells) {
        return float(cells) * cellSize[axis] + float(std::max(cells - 1, 0)) * spacing[axis] +
               PaddingAlong(axis);
    };
    return {length(least), length(count), 0};
}

void UiGrid::SetLayout(int axis) {
    const auto items = Items();
    const int perRow = ColumnCount(int(items.size()));
    const int rows = (int(items.size()) + perRow - 1) / perRow;
    // A single row that isn't full is aligned by the cells it really has.
    const int cells = axis == 0 ? std::min(perRow, int(items.size())) : rows;
    const float used = float(cells) * cellSize[axis] + float(cells - 1) * spacing[axis];
    const float start = StartOf(axis, InnerLength(axis) - used);
    for (int i = 0; i < int(items.size()); ++i) {
        const int cell = axis == 0 ? i % perRow : i / perRow;
        items[i]->SetInset(axis, start + float(cell) * (cellSize[axis] + spacing[axis]), cellSize[axis]);
    }
}

}  // namespace engine
