#pragma once

#include "core/Engine.h"

namespace engine {
class Tracked;
}

namespace quib {

class Cell;
class CellElement;

/// Somebody lets a new one come into the cell. Asleep it would only stand in the way.
CellElement& SpawnAwake(const CellElement& original, Cell& cell, CellElement& spawner,
                        Tracked* templateOrGroup = nullptr);

}  // namespace quib
