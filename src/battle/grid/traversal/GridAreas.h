#pragma once

#include "battle/grid/field/GridTraversal.h"

/// Cells around something, as far as the grid has them: column by column from the left, each from below.
namespace quib::GridTraversal {

/// The cells at most this many steps away, including its own.
PooledList<Cell*> IterateCellsWithinRange(const Cell& center, int range);
PooledList<Cell*> IterateCellsWithinRange(const Cell& center, int minRange, int maxRange);
/// Around all that an element covers. For a large one without the rectangle around its additional cells.
PooledList<Cell*> IterateCellsWithinRange(const CellElement& element, int range);

/// The cells it touches with this side. For a large element, in the order of its own cells.
PooledList<Cell*> IterateNeighborCells(const CellElement& element, glm::ivec2 direction);

}  // namespace quib::GridTraversal
