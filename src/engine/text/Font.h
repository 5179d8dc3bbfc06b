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

/// In ems: multiples of the letters' size. Places are above the line on which the letters stand.
struct FontMetrics {
    float lineHeight = 1.2f;
    float capitalHeight = 0.7f;
    float underline = -0.12f;
    float strikethrough = 0.28f;
    float barHeight = 0.06f;  // of both
};

/// A glyph is a picture in a font: mostly a letter, sometimes a part of one or several together.
struct ShapedGlyph {
    uint32_t glyph;
    int character;  // the first one it shows
    float advance;  // to the next one, in ems as the rest
    float x, y;     // its shift from where the last one ended
};

/// The letters in a .ttf or .otf file. The bold ones of `name.otf` are in `name-bold.otf`; without that file
/// they are thickened.
class Font : public Asset {
public:
    /// None, and a logged error, if these bytes are no font. The index is that within a collection of fonts.
    static std::unique_ptr<Font> Read(std::string name, const std::string& bytes, int index = 0);
    /// The same for a file, of which only what is used comes into memory.
    static std::unique_ptr<Font> Open(std::string name, const std::string& path, int index = 0);
    ~Font() override;

    const std::string& Name() const { return name; }
    const FontMetrics& Metrics() const { return metrics; }
    bool Has(char32_t character) const;
    Font* Bold() const { return bold.Get(); }

    /// Adds the glyphs for a part of a text. Each shows one character if the font allows it at all.
    void Shape(std::u32string_view text, int begin, int end, std::vector<ShapedGlyph>& result);

    /// False, and a logged error for the font's first, if it can't be drawn.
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
