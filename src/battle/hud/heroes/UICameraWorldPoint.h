#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include "engine/ui/UiRect.h"

namespace quib {

/// A place in an interface element as drops see it: in the world of the UI camera. From (0, 0) at the lower
/// left to (1, 1).
glm::vec3 UICameraWorldPoint(engine::UiRect& rect, glm::vec2 share = glm::vec2(0.5f));

}  // namespace quib
