#pragma once

#include <glm/mat4x4.hpp>

#include "engine/drawing/DrawList.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/TextLayout.h"

namespace engine {

/// Draws a layout once. Text that rests lies exactly on the pixels of the screen, so that it is sharp; text
/// that moves or grows goes smoothly, with pictures that are only about as large.
class TextPainter {
public:
    TextPainter(TextLayout& layout, DrawList& list, const glm::mat4& toWorld, const Color& tint,
                const DrawStyle& drawStyle);

    void Draw(int characters);

private:
    /// The letters lie up to three times on each other, each time a little smaller.
    enum class Coat { Shadow, Outline, Letters };
    struct Glyph {
        GlyphLook look;
        Ref<Font> font;
        glm::vec2 place;      // in the layout
        float unitsPerPixel;  // of its picture
    };

    void ChooseGlyphScale();
    bool IsUpright() const;
    bool Has(Coat coat) const;
    /// False if the atlas had to start over, so that some of them are gone again.
    bool MakeGlyphs(Coat coat, int characters);
    void DrawGlyphs(Coat coat, int characters);
    Glyph Find(const TextLayout::PlacedGlyph& glyph, Coat coat) const;
    uint32_t ColorOf(int span, Coat coat) const;

    void DrawBars(Coat coat, int characters);
    void DrawBars(int span, int begin, int end, Coat coat);
    void DrawBar(glm::vec2 start, glm::vec2 size, uint32_t color);
    void AddQuad(const Rect& place, glm::vec2 uvMin, glm::vec2 uvMax, uint32_t color);

    TextLayout& layout;
    DrawList& list;
    GlyphAtlas& atlas;
    const glm::mat4& toWorld;
    const Color& tint;
    DrawStyle drawStyle;

    float scale = 0;          // pixels of the screen for a unit of the layout
    glm::vec2 origin{0};      // of the layout, in pixels of the screen
    bool isOnPixels = false;  // the pixels of its glyphs are those of the screen
    float largestGlyph = 256;
};

}  // namespace engine
