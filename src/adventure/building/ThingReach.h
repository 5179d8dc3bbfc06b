#pragma once

#include <glm/vec2.hpp>

#include "adventure/building/RoomPlan.h"

namespace engine {
class Sprite;
}

namespace quib {

/// Where a thing at the edge of the floor can be used from: its own place, and all along that edge, since you
/// can stop anywhere along a cupboard. In coordinates of the drawing. The outline runs there and back, so the
/// nearest thing is always the one straight ahead.
RoomPlan::Points FindReach(const Sprite& picture, glm::vec2 place, const RoomPlan::Points& floor);

/// The same for a thing with floor all around it.
RoomPlan::Points ReachAround(glm::vec2 place, RoomPlan::Points hole);

/// The outline of a line, which runs there and back.
RoomPlan::Points ThereAndBack(RoomPlan::Points line);

}  // namespace quib
