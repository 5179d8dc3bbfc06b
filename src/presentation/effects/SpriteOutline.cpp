/*
 * Draws a quad slightly larger than the object's picture, using the same image with the outline
 * shader. OnLateFrame first places it behind the picture; Draw then works out the enlarged corners
 * and matching texture coordinates from the current sprite, so the outline follows animation and
 * flipping.
 */
#include "presentation/effects/SpriteOutline.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/data/Describe.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Object.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(SpriteOutline)

void SpriteOutline::OnCreated() {
    Animate::EnableAccess<&SpriteOutline::OutlineThickness, &SpriteOutline::SetOutlineThickness>(
        "OutlineThickness");
    Animate::EnableAccess<&SpriteOutline::ThicknessMultiplier, &SpriteOutline::SetThicknessMultiplier>(
        "ThicknessMultiplier");
    Animate::EnableAccess<&SpriteOutline::OutlineColor, &SpriteOutline::SetOutlineColor>("OutlineColor");
}

/// Sorts it directly behind the picture.
void SpriteOutline::OnLateFrame() {
    const auto* picture = Get<SpriteRenderer>();
    if (!picture) return;
    sortingLayer = picture->sortingLayer;
    sortingOrder = picture->sortingOrder - 1;
}

void SpriteOutline::Draw(DrawList& list) {
    const auto* picture = Get<SpriteRenderer>();
    const float reach = style.thickness * thicknessMultiplier;
    // Written as a negation so that NaN is rejected along with zero and negative values.
    if (!picture || !picture->IsActiveAndEnabled() || !picture->sprite || !(reach > 0)) return;

    const Sprite& sprite = *picture->sprite;
    const glm::vec2 size = sprite.Size(), from = picture->Area().min;
    const glm::vec2 flip(picture->flipX ? -1 : 1, picture->flipY ? -1 : 1);
    // Flips around the object's origin, before its transform applies.
    auto toWorld = [&](glm::vec2 place) { return Owner().transform.ToWorld({place * flip, 0}); };
    const glm::vec3 origin = toWorld({0, 0});
    // The longer axis decides: a scale of (2, 1) asks for an image with twice the pixels per unit.
    const float scale =
        std::max(glm::distance(toWorld({1, 0}), origin), glm::distance(toWorld({0, 1}), origin));
    const SpriteImage* image = sprite.Image(list.PixelsPerUnit() * scale);
    if (!image) return;

    const glm::vec2 uvPerUnit = image->uv.size / size;
    const glm::vec2 first = image->uv.min, last = image->uv.Max();
    Material& outline = OwnMaterial();
    outline.shader = "outline";
    // The corners' coordinates reach beyond the image, so the shader gets its true edges. They are
    // set at each draw, as the sprite and its image can change.
    outline.SetVector("bounds", {first.x, last.y, last.x, first.y});
    outline.SetVector("reach", {uvPerUnit * reach, 0, 0});

    const uint32_t tint = style.color.Premultiplied();
    auto corner = [&](glm::vec2 side) {
        // Each side is 0 or 1, which pushes the corner outwards by the reach. With from -1, size 2
        // and reach 0.1, the quad runs from -1.1 to 1.1. Texture coordinates grow in proportion,
        // so the picture itself isn't stretched.
        const glm::vec2 place = from + side * size + (side * 2.0f - 1.0f) * reach;
        return DrawVertex{toWorld(place), first + (place - from) * uvPerUnit, tint};
    };
    list.AddQuad({image->texture, &outline},
                 {corner({0, 0}), corner({1, 0}), corner({1, 1}), corner({0, 1})});
}

}  // namespace quib
