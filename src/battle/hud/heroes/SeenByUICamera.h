#pragma once

#include <glm/vec3.hpp>

#include "engine/ui/UiRect.h"

namespace quib {

/// The middle of an interface element as drops see it: in the world of the UI camera.
glm::vec3 SeenByUICamera(engine::UiRect& rect);

}  // namespace quib
