#pragma once

#include <glm/vec2.hpp>

#include "core/Engine.h"
#include "engine/routines/Routine.h"

namespace quib {

class CellElement;

/// Moves the battle's camera to an element, with an offset on the ground. A zoom of 0 or less keeps the
/// current one. Ends when the camera has arrived or given way to another movement; at once without a camera.
Routine LookAtElement(Ref<CellElement> element, glm::vec2 offset, float zoom, float seconds);

}  // namespace quib
