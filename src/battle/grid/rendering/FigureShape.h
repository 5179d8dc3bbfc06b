#pragma once

#include <glm/vec3.hpp>

#include "core/Engine.h"
#include "engine/basics/Rect.h"

namespace engine {
class SpriteRenderer;
}

namespace quib {

class CellElement;

/// The outline of a resting element, from its hat to its feet: around its place, in the plane of the grid's
/// picture. As wide as on its wider side, since it may turn. Of no size if there is nothing.
Rect ShapeOf(const CellElement& element);

/// What shows the element, or none.
engine::SpriteRenderer* PictureOf(const CellElement& element);
/// Whether some of it is seen at this place of the ground, which isn't so beside it or through its holes.
bool IsSeenAt(const engine::SpriteRenderer& picture, glm::vec3 place);

}  // namespace quib
