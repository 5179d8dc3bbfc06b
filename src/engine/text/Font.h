#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Asset.h"
#include "engine/references/Ref.h"

namespace engine {

struct GlyphLook;
struct GlyphPicture;

/// In ems: multiples of the letters' size. Heights are above the baseline.
struct FontMetrics {
    float lineHeight = 1.2f;
    float capitalHeight = 0.7f;
    float underline = -0.12f;
    float strikethrough = 0.28f;
    float barHeight = 0.06f;  // of both lines
};

/// A glyph is a picture in a font: mostly a letter, sometimes a part of one or several together.
struct ShapedGlyph {
    uint32_t glyph;
    int character;  // the first one it shows
    float advance;  // to the next one, in ems like the rest
    float x, y;     // its shift from where the last one ended
};

/// The letters of a .ttf or .otf file. The bold ones of `name.otf` are in `name-bold.otf`; without that file,
/// the plain ones are thickened.
class Font : public Asset {
public:
    /// Null, and a logged error, if these bytes are no font. `index` chooses from a collection of fonts.
    static std::unique_ptr<Font> Read(std::string name, const std::string& bytes, int index = 0);
    /// The same for a file, of which only the parts in use are loaded.
    static std::unique_ptr<Font> Open(std::string name, const std::string& path, int index = 0);
    ~Font() override;

    const std::string& Name() const { return name; }
    const FontMetrics& Metrics() const { return metrics; }
    bool Has(char32_t character) const;
    Font* Bold() const { return bold.Get(); }

    /// Adds the glyphs for a part of a text. Each shows a single character if the font allows that at all.
    void Shape(std::u32string_view text, int begin, int end, std::vector<ShapedGlyph>& result);

    /// False if the glyph can't be drawn. The font's first such glyph is logged.
    bool Draw(const GlyphLook& look, GlyphPicture& picture);

protected:
    void OnLoaded() override;

private:
    struct Face;

    Font(std::string name, std::unique_ptr<Face> face);
    static std::unique_ptr<Font> Make(std::string name, std::unique_ptr<Face> face, int index);
    void ReadMetrics();

    std::string name;
    std::unique_ptr<Face> face;
    FontMetrics metrics;
    Ref<Font> bold;
    bool hasBrokenGlyph = false;
};

}  // namespace engine
