#include "engine/text/ShapedText.h"

#include <linebreak.h>

#include <algorithm>

#include "engine/text/Fonts.h"
#include "engine/text/GlyphPicture.h"
#include "engine/text/TextStyle.h"

namespace engine {

constexpr char32_t ellipsis = U'…';
constexpr float missingWidth = 0.6f;

static bool IsSpace(char32_t character) {
    return character == U' ' || character == U'\u3000';
}

static bool IsHiragana(char32_t character) {
    return character >= 0x3041 && character < 0x30a0;
}
static bool IsKatakana(char32_t character) {
    return character >= 0x30a0 && character < 0x3100;
}
static bool IsKanji(char32_t character) {
    return (character >= 0x4e00 && character < 0xa000) || character == U'々';
}

/// Japanese has no spaces, so lines may break nearly everywhere. It reads better where a word with its
/// endings is over: they are written in hiragana, and what follows mostly is not.
static bool IsInsidePhrase(char32_t before, char32_t after) {
    auto isLetter = [](char32_t one) { return IsHiragana(one) || IsKatakana(one) || IsKanji(one); };
    if (!isLetter(before) || !isLetter(after)) return false;
    if (IsHiragana(after)) return true;
    return !IsHiragana(before) && IsKatakana(before) == IsKatakana(after);
}

/// Small letters and the long sound belong to what they follow.
static bool CantBegin(char32_t character) {
    constexpr std::u32string_view small = U"ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶー";
    return small.find(character) != small.npos;
}

/// Accents and the like, which only their letter's font can place.
static bool ClingsToLetter(char32_t character) {
    return (character >= 0x300 && character < 0x370) || (character >= 0x200b && character < 0x2010) ||
           (character >= 0xfe00 && character < 0xfe10) || character == 0x3099 || character == 0x309a;
}

static Font* FontFor(char32_t character, Font* wanted) {
    if (wanted && wanted->Has(character)) return wanted;
    return World::Current().Part<Fonts>().With(character);
}

void ShapedText::Shape(std::string_view text, const TextStyle& style) {
    ReadMarkup(text, style.hasMarkup, marked);
    characterCount = int(marked.characters.size());
    FindBreaks();
    marked.characters += ellipsis;
    FindRuns(style);
    glyphs.clear();
    widths.assign(marked.characters.size(), 0);
    for (size_t i = 0; i < runs.size(); ++i) {
        firstOfEllipsis = glyphs.size();
        ShapeRun(i);
    }
}

/// Also turns line breaks, tabs and gaps into spaces: no font has them.
void ShapedText::FindBreaks() {
    static const bool isReady = (init_linebreak(), true);
    (void)isReady;
    breaks.resize(marked.characters.size());
    set_linebreaks_utf32(reinterpret_cast<const utf32_t*>(marked.characters.data()), marked.characters.size(),
                         "ja-strict", breaks.data());
    for (size_t i = 0; i + 1 < breaks.size(); ++i)
        if (breaks[i] == LINEBREAK_ALLOWBREAK && CantBegin(marked.characters[i + 1]))
            breaks[i] = LINEBREAK_NOBREAK;
    for (const Ruby& ruby : marked.rubies)
        for (int i = ruby.begin; i + 1 < ruby.end; ++i)
            breaks[i] = LINEBREAK_NOBREAK;
    for (char32_t& character : marked.characters)
        if (character == U'\n' || character == U'\t') character = U' ';
    for (const TextGap& gap : marked.gaps)
        marked.characters[gap.character] = U'\u00a0';  // which a line keeps at its end
}

void ShapedText::FindRuns(const TextStyle& style) {
    Font* plain = style.font ? style.font.Get() : World::Current().Part<Fonts>().Default();
    metrics = plain ? plain->Metrics() : FontMetrics();
    runs.clear();
    size_t span = 0;
    for (int i = 0; i <= characterCount; ++i) {
        const bool isNewSpan = span + 1 < marked.spans.size() && marked.spans[span + 1].begin == i;
        if (isNewSpan) ++span;
        if (i == characterCount) span = 0;  // the ellipsis looks as the text began
        const char32_t character = marked.characters[i];
        const LetterLook& look = marked.spans[span].look;
        const bool isBold = style.bold || look.bold;
        Font* wanted = isBold && plain && plain->Bold() ? plain->Bold() : plain;
        const bool clings = !runs.empty() && ClingsToLetter(character);
        Font* font = clings ? runs.back().font.Get() : FontFor(character, wanted);
        if (!runs.empty() && !isNewSpan && i < characterCount && runs.back().font == font) continue;
        const bool isThickened = isBold && (font == plain || font != wanted);
        runs.push_back({i, font, int(span), isThickened, style.italic || look.italic});
    }
}

void ShapedText::ShapeRun(size_t index) {
    const TextRun& run = runs[index];
    const int end = index + 1 < runs.size() ? runs[index + 1].begin : characterCount + 1;
    const size_t first = glyphs.size();
    if (run.font) {
        run.font->Shape(marked.characters, run.begin, end, glyphs);
    } else {
        for (int i = run.begin; i < end; ++i)
            glyphs.push_back({0, i, missingWidth, 0, 0});
    }
    const float scale = marked.spans[run.span].look.scale;
    for (size_t i = first; i < glyphs.size(); ++i) {
        ShapedGlyph& glyph = glyphs[i];
        if (run.isThickened && glyph.advance > 0) glyph.advance += thickening;
        if (const TextGap* gap = marked.GapAt(glyph.character)) glyph.advance = gap->width;
        glyph.advance *= scale;
        glyph.x *= scale;
        glyph.y *= scale;
        widths[glyph.character] += glyph.advance;
    }
}

void ShapedText::BreakLines(float width, std::vector<TextLine>& lines) const {
    lines.clear();
    for (int begin = 0; begin < characterCount;) {
        const int end = FindLineEnd(begin, width);
        lines.push_back(MakeLine(begin, end));
        begin = end;
    }
    if (marked.text.ends_with('\n')) lines.push_back(MakeLine(characterCount, characterCount));
}

int ShapedText::FindLineEnd(int begin, float width) const {
    constexpr float tolerance = 0.001f;   // a box made as wide as its text must hold it
    constexpr float shortestPart = 0.4f;  // of the width that a line has at least, for the sake of a phrase
    float x = 0;
    int lastBreak = begin, lastPhrase = begin;
    for (int i = begin; i < characterCount; ++i) {
        x += widths[i];
        if (x > width + tolerance && !IsSpace(marked.characters[i])) {
            if (lastPhrase > begin) return lastPhrase;
            if (lastBreak > begin) return lastBreak;
            if (i > begin) return i;  // a word that is wider than the box
        }
        if (breaks[i] == LINEBREAK_MUSTBREAK) return i + 1;
        if (breaks[i] != LINEBREAK_ALLOWBREAK) continue;
        lastBreak = i + 1;
        const bool isPhrase = !IsInsidePhrase(marked.characters[i], marked.characters[i + 1]);
        if (isPhrase && x >= shortestPart * width) lastPhrase = i + 1;
    }
    return characterCount;
}

TextLine ShapedText::MakeLine(int begin, int end) const {
    while (end > begin && IsSpace(marked.characters[end - 1]))
        --end;
    TextLine line{begin, end, 0, 0, 0};
    for (int i = begin; i < end; ++i)
        line.width += widths[i];

    auto span = std::upper_bound(marked.spans.begin() + 1, marked.spans.end(), begin,
                                 [](int place, const TextSpan& span) { return place < span.begin; });
    float scale = (span - 1)->look.scale;
    for (; span != marked.spans.end() && span->begin < end; ++span)
        scale = std::max(scale, span->look.scale);
    // The middle of a line is that of its capitals: so a word on a button stands in the button's middle.
    line.above = scale * (metrics.lineHeight + metrics.capitalHeight) / 2;
    line.below = scale * (metrics.lineHeight - metrics.capitalHeight) / 2;
    for (const Ruby& ruby : marked.rubies)
        if (ruby.end > ruby.begin && ruby.begin >= begin && ruby.begin < end) {
            line.above += rubyRoom;
            break;
        }
    return line;
}

void ShapedText::Cut(TextLine& line, float width) const {
    while (line.end > line.begin && line.width + EllipsisWidth() > width)
        line.width -= widths[--line.end];
    while (line.end > line.begin && IsSpace(marked.characters[line.end - 1]))
        line.width -= widths[--line.end];
    line.isCut = true;
}

}  // namespace engine
