#pragma once

#include <glm/fwd.hpp>
#include <glm/vec2.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "engine/basics/Rect.h"
#include "engine/text/ShapedText.h"
#include "engine/text/TextStyle.h"

namespace engine {

class DrawList;
struct DrawStyle;

/// A text in a box: shaped, broken into lines, ready to be drawn. It uses the units of the box, whose lower
/// left corner is the origin. Laying out the same text again costs nothing, so do it whenever something may
/// have changed:
///
///     layout.LayOut("Turn <b>3</b>", style, {200, 50});
///     layout.Draw(list, toWorld, Color());
///
/// A character is a code point of the text without its markup.
class TextLayout {
public:
    TextLayout();
    TextLayout(const TextLayout&);
    TextLayout& operator=(const TextLayout&);
    ~TextLayout();

    void LayOut(std::string_view text, const TextStyle& style, glm::vec2 box);

    /// The room that a text would take in a box of this width. Call LayOut before you draw again.
    glm::vec2 PreferredSize(std::string_view text, const TextStyle& style, float width);

    /// The room that the text takes, which may be more than its box.
    glm::vec2 Size() const { return size; }
    /// The size of its letters; smaller than the style's if they had to shrink.
    float LetterSize() const { return letterSize; }
    int LineCount() const { return int(lines.size()); }
    int CharacterCount() const { return shaped.CharacterCount(); }
    const std::string& ParsedText() const { return shaped.Marked().text; }
    const std::vector<TextGap>& Gaps() const { return shaped.Marked().gaps; }
    /// As high as the line. The place after the last character has no width.
    Rect CharacterPlace(int character) const;

    /// All colours are multiplied by the tint. Shows only the first `maxCharacters`, or all of them if
    /// negative.
    void Draw(DrawList& list, const glm::mat4& toWorld, const Color& tint, int maxCharacters = -1);
    /// The same with the material and the clip of `drawStyle`, whose texture is ignored.
    void Draw(DrawList& list, const glm::mat4& toWorld, const Color& tint, int maxCharacters,
              const DrawStyle& drawStyle);

private:
    friend class TextPainter;

    struct PlacedGlyph {
        glm::vec2 place;
        uint32_t glyph;
        int character;
        int run;
    };

    /// Small letters above others, laid out as a text of their own.
    struct PlacedRuby;

    void Shape(std::string_view text, const TextStyle& style);
    /// False if a word had to be torn apart.
    bool BreakLines(float letters, float width, std::vector<TextLine>& result) const;
    float FindLetterSize();
    void CutLines();
    glm::vec2 Measure(const std::vector<TextLine>& measured) const;
    void PlaceLines();
    void PlaceGlyphs();
    void PlaceRubies();
    int LineOf(int character) const;
    /// Measured from the line's left end.
    float DistanceTo(int character, int line) const;

    std::string text;
    TextStyle style;
    glm::vec2 box{0};
    bool isShaped = false;
    bool isLaid = false;

    ShapedText shaped;
    std::vector<TextLine> lines;        // in ems, like everything that is shaped
    std::vector<glm::vec2> lineStarts;  // where the first letter of each line stands
    std::vector<PlacedGlyph> glyphs;
    std::vector<PlacedRuby> rubies;
    float letterSize = 0;
    glm::vec2 size{0};

    std::vector<TextLine> measuredLines;
    float measuredWidth = -1;
    glm::vec2 measuredSize{0};

    // How it was drawn last.
    float lastScale = 0;  // screen pixels per unit
    glm::vec2 lastOrigin{0};
    float glyphScale = 0;  // the same, for the pictures of the glyphs
};

struct TextLayout::PlacedRuby {
    TextLayout text;
    glm::vec2 place;
    int character;  // the one that it appears with
};

}  // namespace engine
