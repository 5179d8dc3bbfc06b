/*
 * Opens a font from bytes or a file, and shapes and draws its glyphs. Read and Open both wrap the
 * font's bytes in a Face and pass it to Make, which opens it and only then builds the Font, whose
 * metrics are read at once. Shape gives glyph numbers with places in ems, independent of any size;
 * Draw turns such a number into pixels of one size. The buffer for shaping belongs to the Face and
 * is used again by each call, so one font can't shape two texts at the same time.
 */
#include "engine/text/Font.h"

#include <ft2build.h>
#include <hb-ot.h>
#include <hb.h>
#include FT_FREETYPE_H

#include <algorithm>

#include "engine/data/Assets.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "engine/text/GlyphPicture.h"

namespace engine {

static std::unique_ptr<Font> LoadFont(const std::string& path) {
    return Font::Open(path, World::Current().assets.FullPath(path));
}
REGISTER_LOADER(".otf", &LoadFont)
REGISTER_LOADER(".ttf", &LoadFont)

/// HarfBuzz chooses and places the glyphs, FreeType draws them. Each font has a FreeType library of its own,
/// so fonts can be destroyed in any order.
struct Font::Face {
    explicit Face(hb_blob_t* bytes) : bytes(bytes) {}
    Face(const Face&) = delete;
    // The painter goes before its library, and the bytes go last, as FreeType reads them in place.
    // Members may still be null here, after an Open that failed halfway.
    ~Face() {
        hb_buffer_destroy(buffer);
        hb_font_destroy(shaper);
        if (painter) FT_Done_Face(painter);
        if (library) FT_Done_FreeType(library);
        hb_blob_destroy(bytes);
    }

    bool Open(int index) {
        if (FT_Init_FreeType(&library)) return false;
        unsigned size = 0;
        auto* start = reinterpret_cast<const FT_Byte*>(hb_blob_get_data(bytes, &size));
        if (FT_New_Memory_Face(library, start, FT_Long(size), index, &painter)) return false;
        // A font made of bitmaps alone has no outlines to scale.
        if (!FT_IS_SCALABLE(painter)) return false;

        hb_face_t* face = hb_face_create(bytes, unsigned(index));
        // The shaper keeps a reference to the face, so ours can be given up below. A new shaper is
        // scaled to the font's own units: that is why positions divided by unitsPerEm are in ems.
        shaper = hb_font_create(face);
        unitsPerEm = float(hb_face_get_upem(face));
        hb_face_destroy(face);
        hb_ot_font_set_funcs(shaper);
        buffer = hb_buffer_create();
        return true;
    }

    hb_blob_t* const bytes;  // both read from here as long as they live
    FT_Library library = nullptr;
    FT_Face painter = nullptr;
    hb_font_t* shaper = nullptr;
    hb_buffer_t* buffer = nullptr;
    float unitsPerEm = 1000;
};

std::unique_ptr<Font> Font::Read(std::string name, const std::string& bytes, int index) {
    hb_blob_t* copy =
        hb_blob_create(bytes.data(), unsigned(bytes.size()), HB_MEMORY_MODE_DUPLICATE, nullptr, nullptr);
    return Make(std::move(name), std::make_unique<Face>(copy), index);
}

std::unique_ptr<Font> Font::Open(std::string name, const std::string& path, int index) {
    return Make(std::move(name), std::make_unique<Face>(hb_blob_create_from_file(path.c_str())), index);
}

std::unique_ptr<Font> Font::Make(std::string name, std::unique_ptr<Face> face, int index) {
    // On failure the Face is destroyed on return, with all that it had opened.
    if (!Check(face->Open(index), "{0}: this is no font, or a broken one", name)) return nullptr;
    return std::unique_ptr<Font>(new Font(std::move(name), std::move(face)));
}

Font::Font(std::string name, std::unique_ptr<Face> face) : name(std::move(name)), face(std::move(face)) {
    ReadMetrics();
}

Font::~Font() = default;

void Font::OnLoaded() {
    // For a.otf this is a-bold.otf. If there is none, bold stays null.
    const std::string sister = std::string(Path()).insert(Path().rfind('.'), "-bold");
    if (World::Current().assets.Has(sister)) bold = Assets::Get<Font>(sister);
}

void Font::ReadMetrics() {
    // A font may say anything here: nonsense must not make lines of no height, or a mile high.
    auto read = [&](hb_ot_metrics_tag_t tag, float least, float most) {
        hb_position_t value = 0;
        hb_ot_metrics_get_position_with_fallback(face->shaper, tag, &value);
        return std::clamp(float(value) / face->unitsPerEm, least, most);
    };
    // The descender lies below the baseline, so subtracting it adds: 0.88 + 0.12 + 0 gives 1. The
    // limits keep the sum between 0.5 and 3.5.
    metrics.lineHeight = read(HB_OT_METRICS_TAG_HORIZONTAL_ASCENDER, 0.5f, 2) -
                         read(HB_OT_METRICS_TAG_HORIZONTAL_DESCENDER, -1, 0) +
                         read(HB_OT_METRICS_TAG_HORIZONTAL_LINE_GAP, 0, 0.5f);
    metrics.capitalHeight = read(HB_OT_METRICS_TAG_CAP_HEIGHT, 0.4f, 1);
    metrics.barHeight = read(HB_OT_METRICS_TAG_UNDERLINE_SIZE, 0.03f, 0.15f);
    metrics.underline = read(HB_OT_METRICS_TAG_UNDERLINE_OFFSET, -0.3f, -0.05f);
    // Half the height of a small x, so the line crosses its middle: 0.52 gives 0.26.
    metrics.strikethrough = read(HB_OT_METRICS_TAG_X_HEIGHT, 0.3f, 0.8f) / 2;
}

bool Font::Has(char32_t character) const {
    hb_codepoint_t glyph = 0;
    // Glyph 0 is the one a font shows for a missing character.
    return hb_font_get_nominal_glyph(face->shaper, character, &glyph) && glyph != 0;
}

void Font::Shape(std::u32string_view text, int begin, int end, std::vector<ShapedGlyph>& result) {
    hb_buffer_t* buffer = face->buffer;
    hb_buffer_clear_contents(buffer);
    // Otherwise a letter and its marks would share one cluster, and the marks' own character
    // numbers would be lost.
    hb_buffer_set_cluster_level(buffer, HB_BUFFER_CLUSTER_LEVEL_MONOTONE_CHARACTERS);
    // The whole text goes in, though only begin to end is shaped: letters at the edges can see
    // their neighbours, and clusters count from the start of the text, not from begin.
    hb_buffer_add_utf32(buffer, reinterpret_cast<const uint32_t*>(text.data()), int(text.size()),
                        unsigned(begin), end - begin);
    hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
    hb_buffer_set_language(buffer, hb_language_from_string("ja", 2));  // otherwise it would be the system's
    // Fills in only what is still unset: here the script, judged by the characters.
    hb_buffer_guess_segment_properties(buffer);

    // A ligature would show several letters at once in a text that appears letter by letter.
    constexpr hb_feature_t noLigatures[] = {
        {HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END},
        {HB_TAG('c', 'l', 'i', 'g'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END}};
    hb_shape(face->shaper, buffer, noLigatures, 2);

    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    auto toEms = [&](hb_position_t value) { return float(value) / face->unitsPerEm; };
    for (unsigned i = 0; i < count; ++i)
        result.push_back({infos[i].codepoint, int(infos[i].cluster), toEms(places[i].x_advance),
                          toEms(places[i].x_offset), toEms(places[i].y_offset)});
}

bool Font::Draw(const GlyphLook& look, GlyphPicture& picture) {
    if (DrawGlyph(face->painter, look, picture)) return true;
    if (!hasBrokenGlyph) LogError("{0}: glyph {1} is broken", name, look.glyph);
    hasBrokenGlyph = true;
    return false;
}

}  // namespace engine
