#pragma once

#include <string_view>
#include <vector>

#include "engine/references/Ref.h"
#include "engine/text/Font.h"
#include "engine/text/Markup.h"

namespace engine {

struct TextStyle;

/// Neighbouring characters with the same font and look.
struct TextRun {
    int begin;       // they end where the next run begins
    Ref<Font> font;  // null: no font has them
    int span;        // index into the marked text's spans
    bool isThickened;
    bool isSlanted;
};

struct TextLine {
    int begin, end;  // without the spaces at its end
    float width;
    float above, below;  // its height above and below the baseline
    bool isCut = false;  // an ellipsis follows
};

/// A text turned into glyphs, before the width of its box is known. All lengths are multiples of the text's
/// size.
class ShapedText {
public:
    void Shape(std::string_view text, const TextStyle& style);

    const MarkedText& Marked() const { return marked; }
    int CharacterCount() const { return characterCount; }
    const std::vector<TextRun>& Runs() const { return runs; }
    /// In the order of the characters. The glyphs of the ellipsis come last.
    const std::vector<ShapedGlyph>& Glyphs() const { return glyphs; }
    size_t FirstOfEllipsis() const { return firstOfEllipsis; }
    const FontMetrics& Metrics() const { return metrics; }
    /// How far the next character is from this one.
    float Width(int character) const { return widths[character]; }
    float EllipsisWidth() const { return widths[characterCount]; }

    /// For the small letters above a line: their size, their height above the baseline, and how much higher
    /// they make the line.
    static constexpr float rubySize = 0.5f, rubyPlace = 0.96f, rubyRoom = 0.36f;

    /// False if a word or a phrase had to be torn apart.
    bool BreakLines(float width, std::vector<TextLine>& lines) const;
    /// Breaks a short text again, into as many lines, so that none is much shorter than the others. Prefers
    /// lines that end with a sentence.
    void BalanceLines(float width, std::vector<TextLine>& lines) const;
    /// Takes letters off the line's end until the ellipsis fits after it.
    void Cut(TextLine& line, float width) const;

private:
    void FindRuns(const TextStyle& style);
    void ShapeRun(size_t run);
    void Widen(int begin, int end, float width);
    float WidthOf(int begin, int end) const;
    void FindBreaks();
    void KeepPhrasesWhole();
    int FindLineEnd(int begin, float width) const;
    TextLine MakeLine(int begin, int end) const;
    int WithoutSpaces(int begin, int end) const;
    float BreakPenalty(int place) const;

    MarkedText marked;  // the ellipsis is appended to its characters
    int characterCount = 0;
    std::vector<TextRun> runs;  // the last one is the ellipsis
    std::vector<ShapedGlyph> glyphs;
    size_t firstOfEllipsis = 0;
    std::vector<float> widths;  // by character
    std::vector<char> breaks;   // libunibreak's word on the place after each character, or `insidePhrase`
    FontMetrics metrics;
};

}  // namespace engine
