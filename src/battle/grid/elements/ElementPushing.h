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

/// Pushes an element along the grid. It slides from cell to cell and hurts what stands there without being in
/// its way. If something is in its way, both are hurt, and it slides back; if that dies of it, it goes on.
/// What is pushed never pushes others.
namespace quib::ElementPushing {

/// The entry for exactly this weight, or none: then it can't be pushed.
const PushConfig* FindPushConfig(std::span<const PushConfig> configs, WeightClass weight);

/// To be awaited until it stands still. An element that is being pushed already isn't pushed again. What is
/// hurt by it counts as hurt by the pusher.
Routine Push(Ref<MovingElement> moving, Ref<CellElement> pusher, PushConfig config, glm::ivec2 direction);

/// Whether it could stand in the next cell.
bool CheckNextCell(MovingElement& moving, glm::ivec2 direction);

}  // namespace quib::ElementPushing
