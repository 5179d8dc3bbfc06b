#pragma once

#include <glm/vec3.hpp>

#include "core/Engine.h"
#include "engine/basics/Rect.h"

namespace engine {
class SpriteRenderer;
}

namespace quib {

class CellElement;

/// The bounds of a resting element from hat to feet, relative to its position, in the plane of the grid's
/// picture. Both sides are as wide as the wider one, since it may turn. Empty without a picture.
Rect FigureBounds(const CellElement& element);

/// The renderer of the element, or null.
engine::SpriteRenderer* SpriteRendererOf(const CellElement& element);
/// Whether the picture covers this point of the ground. False beside it and in its transparent parts.
bool CoversPoint(const engine::SpriteRenderer& picture, glm::vec3 place);

}  // namespace quib
