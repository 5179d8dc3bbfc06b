#pragma once

#include <cstdint>
#include <glm/vec2.hpp>
#include <vector>

struct FT_FaceRec_;

namespace engine {

/// Which glyph of a font to draw, and how. Lengths are in quarters of a pixel: finer steps can't be seen, and
/// coarser ones make letters dance.
struct GlyphLook {
    uint32_t glyph;
    uint16_t size;         // of the em
    uint16_t outline = 0;  // added to the glyph on each side
    uint16_t blur = 0;
    uint8_t shift = 0;  // to the right, less than a pixel
    bool isThickened = false;
    bool isSlanted = false;

    bool operator==(const GlyphLook&) const = default;
};

/// How much wider a thickened glyph is, in ems.
constexpr float thickening = 1 / 20.0f;

/// How opaque each pixel is, the top row first.
struct GlyphPicture {
    glm::ivec2 size{0};
    glm::ivec2 topLeft{0};  // from where the glyph begins on the baseline, y up
    std::vector<uint8_t> pixels;
};

/// False if the font is broken there. A space gives a picture without pixels.
bool DrawGlyph(FT_FaceRec_* face, const GlyphLook& look, GlyphPicture& picture);

/// The box that stands for a character that no font has.
void DrawMissingGlyph(const GlyphLook& look, GlyphPicture& picture);

}  // namespace engine
