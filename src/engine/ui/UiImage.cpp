/*
 * Draws a sprite, or a plain area without one, as a sector, a row of copies, a single quad or
 * slices with fixed edges. Batch decides through Choose which sprite is shown and returns its
 * texture; Draw only uses that choice, so Batch has to run before it. An override sprite goes
 * before the image's own but leaves the measured size alone.
 */
#include "engine/ui/UiImage.h"

#include <algorithm>

#include "engine/data/Describe.h"
#include "engine/drawing/Sprite.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ImagePainter.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/UiRect.h"

namespace engine {

REGISTER_COMPONENT(UiImage)

void UiImage::SetSprite(Ref<Sprite> value) {
    if (sprite == value) return;
    sprite = value;
    // The preferred size comes from the sprite, so the layout has to be done again.
    World::Current().Part<Layouts>().Mark(Owner());
}

void UiImage::OnDisabled() {
    UiGraphic::OnDisabled();
    // With no old picture to keep, Choose takes the wanted sprite at once after the next enabling.
    shown = nullptr;
}

/// A new picture takes a moment to be drawn. Until then the old one stays.
const Sprite* UiImage::Choose(const Paint& paint) {
    const Sprite* wanted = overrideSprite ? overrideSprite.Get() : sprite.Get();
    // Waits only when there is an old picture and a new one that isn't ready. Changing to no
    // sprite happens at once.
    if (!shown || !wanted || ImageFor(*wanted, paint)) shown = wanted;
    return shown.Get();
}

void UiImage::SetNaturalSize() {
    for (int axis : {0, 1})
        Area().SetLength(axis, Measure(axis).preferred);
}

LayoutSize UiImage::Measure(int axis) {
    if (!sprite) return {};
    auto* canvas = Owner().GetInParents<Canvas>();
    // Without a canvas, 100 units per sprite unit are assumed: a width of 0.64 becomes 64.
    return {.preferred = sprite->Size()[axis] * (canvas ? canvas->referencePixelsPerUnit : 100)};
}

/// In the object's local space.
Rect UiImage::PictureRect(const Sprite* sprite) {
    const Rect rect = Area().LocalRect();
    if (!keepsAspect || !sprite) return rect;
    const glm::vec2 scale = rect.size / sprite->Size();
    // The smaller scale fits both ways: a 2 by 1 sprite in a 100 by 100 area becomes 100 by 50,
    // centred.
    const glm::vec2 size = sprite->Size() * std::min(scale.x, scale.y);
    return {rect.Center() - size / 2.0f, size};
}

static bool HasEdges(const Sprite& sprite) {
    const auto& border = sprite.Border();
    return border.left > 0 || border.bottom > 0 || border.right > 0 || border.top > 0;
}

const SpriteImage* UiImage::ImageFor(const Sprite& sprite, const Paint& paint) {
    // Edges keep their size, so they say how sharp the picture must be.
    glm::vec2 scale =
        HasEdges(sprite) ? glm::vec2(paint.spriteUnit) : PictureRect(&sprite).size / sprite.Size();
    // Repeated copies are as high as the area and take their width from that, so only the height
    // sets their scale.
    if (repeats) scale.x = scale.y;
    return sprite.Image(std::max(scale.x, scale.y) * paint.pixelsPerUnit);
}

const void* UiImage::Batch(const Paint& paint) {
    // Only its address matters: all images without a sprite share it as their batch, since null
    // would mean that there is nothing to see.
    static const char plainColor = 0;
    const Rect rect = Area().LocalRect();
    if (rect.size.x <= 0 || rect.size.y <= 0 || fillAmount <= 0) return nullptr;
    const Sprite* chosen = Choose(paint);
    if (!chosen) return &plainColor;
    const SpriteImage* image = ImageFor(*chosen, paint);
    return image ? image->texture : nullptr;
}

Rect UiImage::FilledPart() const {
    const float part = std::min(fillAmount, 1.0f);
    switch (fillFrom) {
        case FillFrom::Left: return {{0, 0}, {part, 1}};
        // The window starts where the empty part ends: a quarter filled from the right begins at
        // 0.75.
        case FillFrom::Right: return {{1 - part, 0}, {part, 1}};
        case FillFrom::Bottom: return {{0, 0}, {1, part}};
        case FillFrom::Top: return {{0, 1 - part}, {1, part}};
        case FillFrom::Clockwise:
        case FillFrom::Counterclockwise: break;
    }
    return {{0, 0}, {1, 1}};
}

void UiImage::Draw(DrawList& list, const Paint& paint) {
    const SpriteImage* image = shown ? ImageFor(*shown, paint) : nullptr;
    const DrawStyle style{.texture = image ? image->texture : nullptr, .clip = paint.clip};
    const Rect area = PictureRect(shown.Get());
    glm::mat4 toWorld = Owner().transform.ToWorldMatrix();
    // The last column holds the translation, so the shift isn't turned or scaled with the object.
    toWorld[3] += glm::vec4(paint.shift, 0, 0);
    ImagePainter painter(list, style, toWorld, area, image ? image->uv : Rect(), paint.tint.Premultiplied());

    // Sectors leave here, so repeating and fixed edges have no effect on them.
    if (fillAmount < 1 && (fillFrom == FillFrom::Clockwise || fillFrom == FillFrom::Counterclockwise))
        return painter.AddSector(fillAmount, fillFrom == FillFrom::Clockwise);
    painter.SetWindow(FilledPart());
    if (shown && repeats) {
        // One copy's share of the area's width: a square sprite in a 400 by 100 area takes 0.25,
        // which makes four copies.
        const float width = shown->Size().x / shown->Size().y * area.size.y / area.size.x;
        for (float x = 0; x < 1; x += width)
            painter.AddQuad({{x, 0}, {width, 1}}, {{0, 0}, {1, 1}});
        return;
    }
    if (!shown || !HasEdges(*shown)) return painter.AddQuad({{0, 0}, {1, 1}}, {{0, 0}, {1, 1}});

    const auto& border = shown->Border();
    const glm::vec4 edges{border.left, border.bottom, border.right, border.top};
    const glm::vec4 pictureSize{shown->Size(), shown->Size()};
    glm::vec4 parts = edges * paint.spriteUnit / glm::vec4(area.size, area.size);
    // Opposite edges that don't fit side by side are shrunk: shares of 0.8 and 0.7 are divided by
    // 1.5. All four use the same divisor, so corners keep their proportions, and the 1 keeps edges
    // from growing.
    const float tooWide = std::max({1.0f, parts.x + parts.z, parts.y + parts.w});
    painter.AddSlices(parts / tooWide, edges / pictureSize);
}

}  // namespace engine
