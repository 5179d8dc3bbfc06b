/*
 * Turns a laid-out text into quads in a draw list, with pictures of its glyphs from the atlas.
 * Draw first settles the scale, then makes the atlas hold the glyphs of all layers, and only then
 * adds quads, the shadow first and the letters last. Both passes get their looks from Find, so
 * what it reads must not change between them. Scale and origin stay behind in the layout, where
 * the next painter compares them to tell resting text from moving text.
 */
#include "engine/text/TextPainter.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "engine/text/Font.h"

namespace engine {

// Wider ones would make pictures that don't fit into the atlas. In ems.
constexpr float widestOutline = 0.2f;
constexpr float widestBlur = 0.2f;
/// Letters with more pixels than this stand on whole ones: half a pixel between them can't be seen any more.
constexpr float largestShifted = 48;

// Keeps references to the matrix and the tint, so it must not outlive them. The style is a copy
// because AddQuad sets its texture.
TextPainter::TextPainter(TextLayout& layout, DrawList& list, const glm::mat4& toWorld, const Color& tint,
                         const DrawStyle& drawStyle)
    : layout(layout),
      list(list),
      atlas(World::Current().Part<GlyphAtlas>()),
      toWorld(toWorld),
      tint(tint),
      drawStyle(drawStyle) {}

// `characters` is a plain limit here: a negative one would show nothing.
void TextPainter::Draw(int characters) {
    ChooseGlyphScale();
    constexpr float smallestVisible = 1;
    // Negated so that NaN ends here as well.
    if (!(layout.letterSize * scale >= smallestVisible) || tint.a <= 0) return;

    constexpr Layer layers[] = {Layer::Shadow, Layer::Outline, Layer::Letters};
    auto make = [&](Layer layer) { return !Has(layer) || MakeGlyphs(layer, characters); };
    // If a layer makes the atlas start over, the glyphs of earlier layers are gone, too, so all
    // are made again from the first. The third failure and each later one halve the largest glyph:
    // 256, 128, 64.
    for (int tries = 1; !std::all_of(std::begin(layers), std::end(layers), make); ++tries)
        if (tries > 2) maxGlyphSize /= 2;  // too many for even the largest atlas
    for (Layer layer : layers) {
        if (!Has(layer)) continue;
        DrawGlyphs(layer, characters);
        if (layer != Layer::Shadow) DrawBars(layer, characters);
    }
}

void TextPainter::ChooseGlyphScale() {
    const DrawView& view = list.View();
    const glm::vec3 fromCorner = glm::vec3(toWorld[3]) - view.origin;
    origin = (glm::vec2(glm::dot(fromCorner, view.right), glm::dot(fromCorner, view.up)) + view.halfSize) *
             view.pixelsPerUnit;
    scale = glm::length(glm::vec3(toWorld[0])) * view.pixelsPerUnit;

    const bool isNew = layout.lastScale == 0;
    const bool hasSameSize = isNew || scale == layout.lastScale;
    // Picture pixels per screen pixel. With pictures for 100, a scale of 120 gives 0.83 and keeps
    // them; 150 gives 0.67 and takes the next half power of two, 2^7.5 or about 181. Rounding up
    // puts the new ratio between 1 and 1.42, inside the limits.
    const float ratio = layout.glyphScale / scale;
    if (hasSameSize)
        layout.glyphScale = scale;
    else if (!(ratio > 0.7f && ratio < 1.5f))
        layout.glyphScale = std::exp2(std::ceil(2 * std::log2(scale)) / 2);  // shared by all growing texts
    // The comparisons are exact: any move since the last draw turns the alignment off, until a
    // draw finds the text where it was.
    isOnPixels = hasSameSize && (isNew || origin == layout.lastOrigin) && IsUpright();
    layout.lastScale = scale;
    layout.lastOrigin = origin;
}

bool TextPainter::IsUpright() const {
    const DrawView& view = list.View();
    const float length = glm::length(glm::vec3(toWorld[0]));
    // Both axes are held against the length of the first, as one scale has to serve for x and y.
    const float tolerance = 0.0001f * length;
    return glm::distance(glm::vec3(toWorld[0]), view.right * length) < tolerance &&
           glm::distance(glm::vec3(toWorld[1]), view.up * length) < tolerance;
}

bool TextPainter::Has(Layer layer) const {
    switch (layer) {
        case Layer::Shadow: return layout.style.shadowColor.a > 0;
        case Layer::Outline: return layout.style.outline > 0 && layout.style.outlineColor.a > 0;
        case Layer::Letters: return true;
    }
    return false;
}

uint32_t TextPainter::ColorOf(int span, Layer layer) const {
    const TextStyle& style = layout.style;
    if (layer == Layer::Shadow) return (style.shadowColor * tint).Premultiplied();
    if (layer == Layer::Outline) return (style.outlineColor * tint).Premultiplied();
    const LetterLook& look = layout.shaped.Marked().spans[span].look;
    return (look.color.value_or(style.color) * tint).Premultiplied();
}

TextPainter::Glyph TextPainter::Find(const TextLayout::PlacedGlyph& placed, Layer layer) const {
    const TextStyle& style = layout.style;
    const TextRun& run = layout.shaped.Runs()[placed.run];
    const float em = layout.letterSize * layout.shaped.Marked().spans[run.span].look.scale;
    // An em of 4 units at 100 pixels per unit would need 400 pixels. It gets 256, each covering 4
    // / 256 units, so the picture is stretched to the right size.
    const float pixels = std::min(em * layout.glyphScale, maxGlyphSize);
    // Looks count in quarter pixels, so that close sizes share a picture: 20.3 becomes 81, just
    // like 20.25.
    auto quarters = [](float pixels) { return uint16_t(std::lround(4 * pixels)); };

    Glyph glyph{{placed.glyph, std::max<uint16_t>(quarters(pixels), 4)}, run.font, placed.place, em / pixels};
    glyph.look.isThickened = run.isThickened;
    glyph.look.isSlanted = run.isSlanted;
    // The shadow is widened, too, to match the outlined letters.
    if (layer != Layer::Letters)
        glyph.look.outline = quarters(std::clamp(style.outline, 0.0f, widestOutline) * pixels);
    if (layer == Layer::Shadow) {
        glyph.look.blur = quarters(std::clamp(style.shadowBlur, 0.0f, widestBlur) * pixels);
        glyph.place += style.shadowOffset * em;
    }
    if (isOnPixels) {
        // At x = 10.3 a small glyph rounds to 10.25: it stands on pixel 10, with a picture shifted
        // by one quarter. A large one stands on 10 without a shift.
        const float parts = pixels <= largestShifted ? 4 : 1;
        const glm::vec2 onScreen = origin + glyph.place * scale;
        const float x = std::round(onScreen.x * parts) / parts;
        glyph.look.shift = uint8_t(4 * (x - std::floor(x)));
        glyph.place = (glm::vec2(std::floor(x), std::round(onScreen.y)) - origin) / scale;
    }
    return glyph;
}

bool TextPainter::MakeGlyphs(Layer layer, int characters) {
    const int generation = atlas.Generation();
    for (const TextLayout::PlacedGlyph& placed : layout.glyphs) {
        // Relies on glyphs being sorted by character.
        if (placed.character >= characters) break;
        const Glyph glyph = Find(placed, layer);
        atlas.Find(glyph.font.Get(), glyph.look);
    }
    return atlas.Generation() == generation;
}

void TextPainter::DrawGlyphs(Layer layer, int characters) {
    for (const TextLayout::PlacedGlyph& placed : layout.glyphs) {
        if (placed.character >= characters) break;
        const Glyph glyph = Find(placed, layer);
        const AtlasGlyph& picture = atlas.Find(glyph.font.Get(), glyph.look);
        if (picture.size.x == 0) continue;
        // The layout's y points up, so the lower left corner lies the picture's height below its
        // top.
        const glm::vec2 corner = picture.topLeft - glm::vec2(0, picture.size.y);
        const int span = layout.shaped.Runs()[placed.run].span;
        AddQuad({glyph.place + corner * glyph.unitsPerPixel, picture.size * glyph.unitsPerPixel},
                picture.uvMin, picture.uvMax, ColorOf(span, layer));
    }
}

/// The lines under and through letters.
void TextPainter::DrawBars(Layer layer, int characters) {
    const std::vector<TextSpan>& spans = layout.shaped.Marked().spans;
    const TextStyle& style = layout.style;
    for (size_t i = 0; i < spans.size(); ++i) {
        const LetterLook& look = spans[i].look;
        if (!(style.underline || style.strikethrough || look.underline || look.strikethrough)) continue;
        const int end = i + 1 < spans.size() ? spans[i + 1].begin : layout.CharacterCount();
        DrawBars(int(i), spans[i].begin, std::min(end, characters), layer);
    }
}

void TextPainter::DrawBars(int span, int begin, int end, Layer layer) {
    const TextStyle& style = layout.style;
    const LetterLook& look = layout.shaped.Marked().spans[span].look;
    const FontMetrics& metrics = layout.shaped.Metrics();
    const float em = layout.letterSize * look.scale;
    const uint32_t color = ColorOf(span, layer);
    const float barHeight = metrics.barHeight * em * (style.bold || look.bold ? 2 : 1);
    // An outline's bar sticks out on all sides, within the same limit as the outline of the
    // glyphs.
    const float margin = layer == Layer::Outline ? std::min(style.outline, widestOutline) * em : 0;
    // A span may cross several lines, and each gets a bar for its own part.
    for (int line = layout.LineOf(begin); line < layout.LineCount() && layout.lines[line].begin < end;
         ++line) {
        const float left = layout.DistanceTo(begin, line);
        const float width = layout.DistanceTo(end, line) - left;
        if (width <= 0) continue;
        auto draw = [&](float height) {
            const glm::vec2 start = layout.lineStarts[line] + glm::vec2(left, height * em);
            DrawBar(start - margin, glm::vec2(width, barHeight) + 2 * margin, color);
        };
        if (style.underline || look.underline) draw(metrics.underline);
        if (style.strikethrough || look.strikethrough) draw(metrics.strikethrough);
    }
}

void TextPainter::DrawBar(glm::vec2 start, glm::vec2 size, uint32_t color) {
    if (isOnPixels) {
        const float bottom = std::round(origin.y + start.y * scale);
        start.y = (bottom - origin.y) / scale;
        // At least one pixel high: 0.4 pixels would round to 0 and the bar would vanish.
        size.y = std::max(std::round(size.y * scale), 1.0f) / scale;
    }
    // Both corners use the same point of the atlas, so the bar gets one plain colour and shares
    // the glyphs' texture.
    AddQuad({start, size}, atlas.White(), atlas.White(), color);
}

void TextPainter::AddQuad(const Rect& place, glm::vec2 uvMin, glm::vec2 uvMax, uint32_t color) {
    auto corner = [&](float x, float y) {
        const glm::vec2 inLayout = place.min + glm::vec2(x, y) * place.size;
        const glm::vec3 inWorld =
            glm::vec3(toWorld[3]) + glm::vec3(toWorld[0]) * inLayout.x + glm::vec3(toWorld[1]) * inLayout.y;
        // The picture's top has the smaller v, so the lower corners take uvMax.y.
        return DrawVertex{inWorld, {x ? uvMax.x : uvMin.x, y ? uvMin.y : uvMax.y}, color};
    };
    drawStyle.texture = &atlas.Picture();
    list.AddQuad(drawStyle, {corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 1)});
}

}  // namespace engine
