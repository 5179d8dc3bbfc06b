#pragma once

#include <glm/vec2.hpp>

#include "adventure/building/RoomPlan.h"

namespace engine {
class Sprite;
}

namespace quib {

/// From where a thing at the edge of the floor can be used: from its own place, and from all along that edge,
/// since you can stop anywhere along a cupboard. In the drawing, like all that a plan says. It is a line
/// there and back, so that the nearest thing is always the one right ahead.
RoomPlan::Points FindReach(const Sprite& picture, glm::vec2 place, const RoomPlan::Points& floor);

/// Likewise for one that has the floor all around it.
RoomPlan::Points ReachAround(glm::vec2 place, RoomPlan::Points hole);

}  // namespace quib
