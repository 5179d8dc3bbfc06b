/*
 * Fits a sprite into a rectangle without distorting it, and adds it to the draw list as one
 * textured quad.
 */
#include "spare/drawing/GUI.h"

#include "engine/basics/Color.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Sprite.h"
#include "spare/ui/ScreenAreas.h"

namespace quib {

void GUI(DrawList& list, const Sprite& sprite, const Rect& rect) {
    const Rect place = ConstrainToAspect(rect, sprite.Size().x / sprite.Size().y);
    // Asks for the resolution needed on screen: 2 units of room for a sprite 4 units wide, at 100
    // pixels per unit, give 50.
    const SpriteImage* image = sprite.Image(place.size.x / sprite.Size().x * list.PixelsPerUnit());
    if (!image) return;  // not drawn yet
    const uint32_t color = Color().Premultiplied();
    const auto corner = [&](glm::vec2 part) {
        return DrawVertex{{place.min + part * place.size, 0}, image->uv.min + part * image->uv.size, color};
    };
    list.AddQuad({.texture = image->texture},
                 {corner({0, 0}), corner({1, 0}), corner({1, 1}), corner({0, 1})});
}

}  // namespace quib
