#pragma once

#include <glm/mat4x4.hpp>

#include "engine/drawing/DrawList.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/TextLayout.h"

namespace engine {

/// Draws a layout once. Text that rests is aligned to the pixels of the screen, so that it is sharp. Text
/// that moves or grows does so smoothly, with glyphs that were drawn at about its size.
class TextPainter {
public:
    TextPainter(TextLayout& layout, DrawList& list, const glm::mat4& toWorld, const Color& tint,
                const DrawStyle& drawStyle);

    void Draw(int characters);

private:
    /// The letters are drawn up to three times, one on top of the other, each time a little smaller.
    enum class Layer { Shadow, Outline, Letters };
    struct Glyph {
        GlyphLook look;
        Ref<Font> font;
        glm::vec2 place;      // in the layout
        float unitsPerPixel;  // of its picture
    };

    void ChooseGlyphScale();
    bool IsUpright() const;
    bool Has(Layer layer) const;
    /// False if the atlas had to start over, so that some glyphs are gone again.
    bool MakeGlyphs(Layer layer, int characters);
    void DrawGlyphs(Layer layer, int characters);
    Glyph Find(const TextLayout::PlacedGlyph& glyph, Layer layer) const;
    uint32_t ColorOf(int span, Layer layer) const;

    void DrawBars(Layer layer, int characters);
    void DrawBars(int span, int begin, int end, Layer layer);
    void DrawBar(glm::vec2 start, glm::vec2 size, uint32_t color);
    void AddQuad(const Rect& place, glm::vec2 uvMin, glm::vec2 uvMax, uint32_t color);

    TextLayout& layout;
    DrawList& list;
    GlyphAtlas& atlas;
    const glm::mat4& toWorld;
    const Color& tint;
    DrawStyle drawStyle;

    float scale = 0;          // screen pixels per unit of the layout
    glm::vec2 origin{0};      // of the layout, in screen pixels
    bool isOnPixels = false;  // the glyphs' pixels match those of the screen
    float maxGlyphSize = 256;
};

}  // namespace engine
