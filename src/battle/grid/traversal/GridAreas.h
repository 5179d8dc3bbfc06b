#pragma once

#include "battle/grid/field/GridTraversal.h"

/// The existing cells around something, column by column from the left, each from bottom to top.
namespace quib::GridTraversal {

/// The cells at most `range` steps away, including the center.
PooledList<Cell*> IterateCellsWithinRange(const Cell& center, int range);
PooledList<Cell*> IterateCellsWithinRange(const Cell& center, int minRange, int maxRange);
/// The cells around everything the element covers. For a large element this leaves out the rectangle around
/// its additional cells.
PooledList<Cell*> IterateCellsWithinRange(const CellElement& element, int range);

/// The cells that the element touches on this side. For a large element, in the order of its own cells.
PooledList<Cell*> IterateNeighborCells(const CellElement& element, glm::ivec2 direction);

}  // namespace quib::GridTraversal
