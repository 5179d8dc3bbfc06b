/*
 * Answers questions about an element's picture: its bounds at rest, its renderer, and whether it
 * covers a point.
 */
#include "battle/grid/rendering/FigureShape.h"

#include <glm/common.hpp>

#include "battle/grid/modules/AnimationModule.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"

namespace quib {

Rect FigureBounds(const CellElement& element) {
    const AnimationModule* animation = element.Animation();
    const Object* root = animation ? animation->visualRoot.Get() : nullptr;
    // Measures the idle sprite, not the one shown now, so the bounds don't change with the frames
    // of an animation.
    const Sprite* resting = root && root->GetInChildren<SpriteRenderer>() ? animation->IdleSprite() : nullptr;
    if (!resting) return {};
    const Rect& seen = resting->VisibleArea();
    // Without abs, a figure mirrored by a negative scale would get a negative width.
    const glm::vec2 scale = glm::abs(glm::vec2(root->transform.LocalScale()));
    const glm::vec2 place(root->transform.LocalPosition());
    // With x from -1 to 3 and a scale of 0.5, `side` is 1.5 and the full width 3.
    const float side = std::max(std::abs(seen.min.x), std::abs(seen.Max().x)) * scale.x;
    return {{place.x - side, place.y + seen.min.y * scale.y}, {2 * side, seen.size.y * scale.y}};
}

SpriteRenderer* SpriteRendererOf(const CellElement& element) {
    const AnimationModule* animation = element.Animation();
    const Object& root = animation && animation->visualRoot ? *animation->visualRoot : element.Owner();
    return root.GetInChildren<SpriteRenderer>();
}

bool CoversPoint(const SpriteRenderer& picture, glm::vec3 place) {
    if (!picture.IsActiveAndEnabled() || !picture.sprite) return false;
    const glm::vec2 own(picture.Owner().transform.ToLocal(place));
    const Rect area = picture.Area();
    // Contains comes first, so IsOpaqueAt gets fractions of the area between 0 and 1.
    return area.Contains(own) && picture.sprite->IsOpaqueAt((own - area.min) / area.size);
}

}  // namespace quib
