#pragma once

#include <glm/vec2.hpp>
#include <span>

#include "battle/grid/attacks/PushConfig.h"
#include "engine/routines/Routine.h"

namespace quib {
class Cell;
class CellElement;
class MovingElement;
}  // namespace quib

/// Pushes an element along the grid. It slides from cell to cell and hurts whatever it passes over. If
/// something blocks its way, both are hurt and it slides back, unless the obstacle dies of it: then it goes
/// on. A pushed element never pushes others.
namespace quib::ElementPushing {

/// The entry for exactly this weight. Null means that it can't be pushed.
const PushConfig* FindPushConfig(std::span<const PushConfig> configs, WeightClass weight);

/// Ends when the element stands still. Does nothing if the element is already being pushed. All damage counts
/// as done by the pusher.
Routine Push(Ref<MovingElement> moving, Ref<CellElement> pusher, PushConfig config, glm::ivec2 direction);

/// Whether the element could stand in the next cell.
bool CheckNextCell(MovingElement& moving, glm::ivec2 direction);

}  // namespace quib::ElementPushing
