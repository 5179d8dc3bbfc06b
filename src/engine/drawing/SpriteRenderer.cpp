/*
 * Turns a sprite into one quad of a DrawList, placed by the object's transform, the offset, the
 * pivot and the flips. The public Draw mixes light with opacity and tries the current sprite, then
 * the one drawn last. The private Draw does the work for both, and tells whether an image was
 * ready. Bounds and quads both come from FindCorners, so they agree.
 */
#include "engine/drawing/SpriteRenderer.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Sprite.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"

namespace engine {

REGISTER_COMPONENT(SpriteRenderer)

Rect SpriteRenderer::AreaOf(const Sprite& shown) const {
    return {offset - shown.Pivot() * shown.Size(), shown.Size()};
}

void SpriteRenderer::FindCorners(const Sprite& shown, glm::vec3 (&corners)[4]) const {
    const glm::vec2 flip(flipX ? -1 : 1, flipY ? -1 : 1);
    const Rect area = AreaOf(shown);
    // Flips mirror around the object's origin, offset included: with flipX, an area from -1 to 3
    // has corner 0 at x = 1 and corner 1 at x = -3.
    const glm::vec2 from = area.min * flip, to = area.Max() * flip;
    const Transform& place = Owner().transform;
    corners[0] = place.ToWorld({from, 0});
    corners[1] = place.ToWorld({to.x, from.y, 0});
    corners[3] = place.ToWorld({from.x, to.y, 0});
    corners[2] = corners[1] + corners[3] - corners[0];
}

Rect SpriteRenderer::Bounds() const {
    if (!sprite) return {Owner().transform.WorldPosition(), {0, 0}};
    glm::vec3 corners[4];
    FindCorners(*sprite, corners);
    glm::vec3 min = glm::min(glm::min(corners[0], corners[1]), glm::min(corners[2], corners[3]));
    glm::vec3 max = glm::max(glm::max(corners[0], corners[1]), glm::max(corners[2], corners[3]));
    return {min, max - min};
}

// Multiplies packed colours byte by byte, rounded: 128 * 128 gives (16384 + 127) / 255 = 64. No
// byte can exceed 255 and spill into its neighbour.
static uint32_t Multiplied(uint32_t one, uint32_t other) {
    if (other == ~0u) return one;
    uint32_t product = 0;
    for (int shift = 0; shift < 32; shift += 8)
        product |= ((one >> shift & 255) * (other >> shift & 255) + 127) / 255 << shift;
    return product;
}

void SpriteRenderer::Draw(DrawList& list) {
    if (!sprite || color.a <= 0) return;
    uint32_t frame = World::Current().time.Frame();
    std::array<uint32_t, 4> lit = light;
    if (opacity < 1 || upperOpacity < 1)
        for (int corner = 0; corner < 4; ++corner) {
            const float seen = corner < 2 ? opacity : opacity * upperOpacity;
            lit[corner] = Multiplied(lit[corner], Color{1, 1, 1, seen}.Premultiplied());
        }
    // Showing the old picture renews lastDrawnFrame, so a long wait is bridged as long as no gap
    // reaches 10 frames: last shown in frame 100, it can return in 109 but not in 110.
    if (Draw(list, *sprite, CurrentMaterial(), color, lit)) {
        lastDrawn = sprite.Get();
        lastDrawnFrame = frame;
    } else if (lastDrawn && frame - lastDrawnFrame < 10 &&
               Draw(list, *lastDrawn, CurrentMaterial(), color, lit)) {
        // Shows the last picture until the next one is ready: an animated figure would flicker.
        lastDrawnFrame = frame;
    }
}

void SpriteRenderer::DrawAgain(DrawList& list, const Material& with, const Color& tint) const {
    if (sprite && lastDrawn) Draw(list, *lastDrawn, &with, tint, unlit);
}

void SpriteRenderer::SetLight(const std::array<Color, 4>& corners) {
    std::array<uint32_t, 4> lit;
    std::ranges::transform(corners, lit.begin(), [](Color one) { return one.Premultiplied(); });
    if (lit != light) light = lit;
}

bool SpriteRenderer::Draw(DrawList& list, const Sprite& shown, const Material* with, const Color& tint,
                          const std::array<uint32_t, 4>& lit) const {
    glm::vec3 corners[4];
    FindCorners(shown, corners);
    float diagonal = glm::distance(corners[0], corners[2]);
    // Out of view counts as drawn: no image is requested, and the caller doesn't fall back to the
    // last picture.
    if (!list.Sees((corners[0] + corners[2]) / 2.0f, diagonal / 2)) return true;
    // The more stretched side decides, so that the image is sharp along both: 2 units shown 6 wide
    // need three times the list's pixels per unit.
    float scale = std::max(glm::distance(corners[0], corners[1]) / shown.Size().x,
                           glm::distance(corners[0], corners[3]) / shown.Size().y);
    const SpriteImage* image = shown.Image(list.PixelsPerUnit() * scale);
    if (!image) return false;
    glm::vec2 from = image->uv.min, to = image->uv.Max();
    uint32_t pixel = tint.Premultiplied();
    list.AddQuad({image->texture, with}, {{corners[0], from, Multiplied(pixel, lit[0])},
                                          {corners[1], {to.x, from.y}, Multiplied(pixel, lit[1])},
                                          {corners[2], to, Multiplied(pixel, lit[2])},
                                          {corners[3], {from.x, to.y}, Multiplied(pixel, lit[3])}});
    return true;
}

}  // namespace engine
