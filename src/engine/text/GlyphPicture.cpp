/*
 * Draws a single glyph as a picture of grey values, with the look that was asked for. DrawGlyph
 * loads the outline, changes its shape, and copies it; Widen may then push the copy outwards, Fill
 * turns it into pixels, and Blur softens them. Sizes, shifts, outlines and blurs arrive in quarter
 * pixels, while the finished picture counts whole ones, with y up for its top left corner. When
 * DrawGlyph returns false, the picture may be half done and must not be used. DrawMissingGlyph
 * needs no font and draws a box instead.
 */
#include "engine/text/GlyphPicture.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <algorithm>
#include <memory>

namespace engine {
namespace {

// FreeType's lengths are in 1/64 pixel, ours in 1/4.
constexpr int finePerQuarter = 16;
constexpr int finePerPixel = 64;
constexpr int largestPicture = 1000;  // it must fit into the atlas

struct GlyphDeleter {
    void operator()(FT_Glyph glyph) const { FT_Done_Glyph(glyph); }
};
struct StrokerDeleter {
    void operator()(FT_Stroker stroker) const { FT_Stroker_Done(stroker); }
};

/// Replaces the glyph's outline by one that lies farther out.
bool Widen(std::unique_ptr<FT_GlyphRec_, GlyphDeleter>& glyph, FT_Library library, int width) {
    FT_Stroker made = nullptr;
    if (FT_Stroker_New(library, &made)) return false;
    std::unique_ptr<FT_StrokerRec_, StrokerDeleter> stroker(made);
    FT_Stroker_Set(made, width, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    FT_Glyph wider = glyph.get();
    // The old glyph isn't destroyed by this call: on failure it is still ours, on success the
    // reset below frees it.
    if (FT_Glyph_StrokeBorder(&wider, made, false, false)) return false;
    glyph.reset(wider);
    return true;
}

/// In a broken font letters may be a hundred ems wide. No sound one has letters of four.
bool HasRightSize(const GlyphPicture& picture, const GlyphLook& look) {
    // The size in quarter pixels, read as whole pixels, is four ems. The 64 leave room for outline
    // and blur: letters of 16 pixels have size 64 and may take up 128.
    const int most = std::min(look.size + 64, largestPicture);
    return std::min(picture.size.x, picture.size.y) >= 0 && std::max(picture.size.x, picture.size.y) <= most;
}

bool Fill(FT_Library library, FT_Outline& outline, const GlyphLook& look, GlyphPicture& picture) {
    FT_BBox box;
    FT_Outline_Get_CBox(&outline, &box);
    // Rounded outwards to whole pixels, below zero too: from -10 to 65 in 1/64 pixel becomes from
    // -1 to 2, three pixels wide.
    const glm::ivec2 min(int(box.xMin >> 6), int(box.yMin >> 6));
    const glm::ivec2 max(int((box.xMax + finePerPixel - 1) >> 6), int((box.yMax + finePerPixel - 1) >> 6));
    picture.size = max - min;
    picture.topLeft = {min.x, max.y};
    // Checked before any memory is taken for the pixels. An empty picture, as for a space, passes.
    if (!HasRightSize(picture, look)) return false;
    picture.pixels.assign(size_t(picture.size.x) * picture.size.y, 0);
    if (picture.pixels.empty()) return true;

    FT_Bitmap bitmap{};
    bitmap.rows = unsigned(picture.size.y);
    bitmap.width = unsigned(picture.size.x);
    bitmap.pitch = picture.size.x;
    bitmap.buffer = picture.pixels.data();
    bitmap.num_grays = 256;
    bitmap.pixel_mode = FT_PIXEL_MODE_GRAY;
    // Moves the lower left corner of the box to 0, 0, where the bitmap begins.
    FT_Outline_Translate(&outline, -min.x * finePerPixel, -min.y * finePerPixel);
    return FT_Outline_Get_Bitmap(library, &outline, &bitmap) == 0;
}

/// Replaces each pixel by the average of those around it, along lines whose pixels lie `stride` apart.
void BlurLines(GlyphPicture& picture, int radius, int lines, int lineStride, int length, int stride) {
    // A copy with zeros at both ends: the pixels are overwritten while their old values are still
    // needed, and the window reaches beyond the line.
    std::vector<uint8_t> line(size_t(length) + 2 * radius + 1, 0);
    for (int i = 0; i < lines; ++i) {
        uint8_t* first = &picture.pixels[size_t(i) * lineStride];
        for (int j = 0; j < length; ++j)
            line[size_t(radius) + j] = first[size_t(j) * stride];
        int sum = 0;
        for (int j = 0; j < 2 * radius; ++j)
            sum += line[j];
        // The sum runs along: one value enters, the average is written, the oldest leaves. So the
        // work doesn't grow with the radius. With radius 1, 0 0 90 0 0 becomes 0 30 30 30 0.
        for (int j = 0; j < length; ++j) {
            sum += line[size_t(j) + 2 * radius];
            first[size_t(j) * stride] = uint8_t(sum / (2 * radius + 1));
            sum -= line[j];
        }
    }
}

void Blur(GlyphPicture& picture, int radius) {
    if (radius < 1 || picture.pixels.empty()) return;
    constexpr int passes = 2;  // one leaves a square edge
    GlyphPicture wider;
    // Each pass spreads the glyph by the radius, so a radius of 3 needs 6 more pixels on every
    // side.
    const int margin = passes * radius;
    wider.size = picture.size + 2 * margin;
    wider.topLeft = picture.topLeft + glm::ivec2(-margin, margin);
    wider.pixels.assign(size_t(wider.size.x) * wider.size.y, 0);
    for (int y = 0; y < picture.size.y; ++y)
        std::copy_n(&picture.pixels[size_t(y) * picture.size.x], picture.size.x,
                    &wider.pixels[size_t(y + margin) * wider.size.x + margin]);
    for (int i = 0; i < passes; ++i) {
        // First along the rows, then along the columns: together they average over a square. For
        // columns, the roles of width and height are swapped.
        BlurLines(wider, radius, wider.size.y, wider.size.x, wider.size.x, 1);
        BlurLines(wider, radius, wider.size.x, 1, wider.size.y, wider.size.x);
    }
    picture = std::move(wider);
}

}  // namespace

bool DrawGlyph(FT_Face face, const GlyphLook& look, GlyphPicture& picture) {
    // At 72 dots per inch a point is a pixel, so size 64 becomes 1024/64 = 16 pixels.
    if (FT_Set_Char_Size(face, 0, look.size * finePerQuarter, 72, 72)) return false;
    if (FT_Load_Glyph(face, look.glyph, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT)) return false;
    if (face->glyph->format != FT_GLYPH_FORMAT_OUTLINE) return false;
    FT_Outline& outline = face->glyph->outline;
    if (look.isThickened) {
        const int width = int(float(look.size * finePerQuarter) * thickening);
        FT_Outline_Embolden(&outline, width);
        FT_Outline_Translate(&outline, 0, -width / 2);  // it grew upwards only
    }
    if (look.isSlanted) {
        // Moves each point to the right by 3/16 of its height: 3 pixels at a height of 16, none on
        // the baseline.
        constexpr FT_Matrix slant{0x10000, 0x3000, 0, 0x10000};
        FT_Outline_Transform(&outline, &slant);
    }
    FT_Outline_Translate(&outline, look.shift * finePerQuarter, 0);

    FT_Glyph loaded = nullptr;
    // This copies the outline, so thickening, slant and shift have to be done before it.
    if (FT_Get_Glyph(face->glyph, &loaded)) return false;
    std::unique_ptr<FT_GlyphRec_, GlyphDeleter> glyph(loaded);
    FT_Library library = face->glyph->library;
    // A space has no points, and so nothing to widen.
    if (look.outline && outline.n_points && !Widen(glyph, library, look.outline * finePerQuarter))
        return false;
    FT_Outline& final = reinterpret_cast<FT_OutlineGlyph>(glyph.get())->outline;
    if (!Fill(library, final, look, picture)) return false;
    Blur(picture, look.blur / 4);
    // Checked again, because the blur has made the picture larger.
    return HasRightSize(picture, look);
}

void DrawMissingGlyph(const GlyphLook& look, GlyphPicture& picture) {
    const int em = std::max(look.size / 4, 4);
    const int grown = look.outline / 4;
    const int line = std::max(em / 16, 1) + 2 * grown;
    picture.size = glm::ivec2(em / 2, em * 3 / 4) + 2 * grown;
    picture.topLeft = {em / 16 - grown, em * 3 / 4 + grown};
    picture.pixels.assign(size_t(picture.size.x) * picture.size.y, 0);
    for (int y = 0; y < picture.size.y; ++y)
        for (int x = 0; x < picture.size.x; ++x) {
            // The distance to the nearest edge, 0 for the outermost pixels.
            const int toEdge = std::min({x, y, picture.size.x - 1 - x, picture.size.y - 1 - y});
            if (toEdge < line) picture.pixels[size_t(y) * picture.size.x + x] = 255;
        }
    Blur(picture, look.blur / 4);
}

}  // namespace engine
