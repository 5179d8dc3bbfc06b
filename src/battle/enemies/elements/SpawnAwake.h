#pragma once

#include "core/Engine.h"

namespace engine {
class Tracked;
}

namespace quib {

class Cell;
class CellElement;

/// Puts a new monster into the cell, awake: asleep it would only stand in the way.
CellElement& SpawnAwake(const CellElement& original, Cell& cell, CellElement& spawner,
                        Tracked* templateOrGroup = nullptr);

}  // namespace quib
