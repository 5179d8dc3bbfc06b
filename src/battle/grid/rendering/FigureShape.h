#pragma once

#include <glm/vec3.hpp>

#include "core/Engine.h"
#include "engine/basics/Rect.h"

namespace engine {
class SpriteRenderer;
}

namespace quib {

class CellElement;

/// What one sees of an element while it does nothing, from its hat to its feet: around its place, in the
/// plane of the grid's picture. As wide as it is on its wider side, since it may turn. Of no size if there is
/// nothing.
Rect ShapeOf(const CellElement& element);

/// What shows the element, or none.
engine::SpriteRenderer* PictureOf(const CellElement& element);
/// Whether one sees some of it at this place of the ground. Beside it, and through its holes, one doesn't.
bool IsSeenAt(const engine::SpriteRenderer& picture, glm::vec3 place);

}  // namespace quib
