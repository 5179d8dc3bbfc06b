#pragma once

#include <glm/vec3.hpp>

#include "engine/ui/UiRect.h"

namespace quib {

/// Where drops have to fly to reach the middle of it: it lies on the screen, and they before the UI camera.
glm::vec3 SeenByUICamera(engine::UiRect& rect);

}  // namespace quib
