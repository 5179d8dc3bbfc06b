#pragma once

#include <glm/vec2.hpp>

#include "core/Engine.h"
#include "engine/routines/Routine.h"

namespace quib {

class CellElement;

/// Lets the battle's camera go to where an element stands, beside it by an offset on the ground. With a zoom
/// of 0 or less it keeps its own. Ends when it is there, or has given way to another movement; at once
/// without a camera.
Routine LookAtElement(Ref<CellElement> element, glm::vec2 offset, float zoom, float seconds);

}  // namespace quib
