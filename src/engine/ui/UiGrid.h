#pragma once

#include "engine/ui/LayoutGroup.h"

namespace engine {

/// Arranges its children in cells of equal size, row by row.
class UiGrid : public LayoutGroup {
public:
    void SetCellSize(glm::vec2 value);

    LayoutSize Measure(int axis) override;
    void SetLayout(int axis) override;

private:
    int ColumnCount(int items);

    glm::vec2 cellSize{100};
    glm::vec2 spacing{0};
    int columns = 0;  // 0: as many as there is room for

    BOOST_DESCRIBE_CLASS(UiGrid, (LayoutGroup), (), (), (cellSize, spacing, columns))
};

}  // namespace engine
