/*
 * Turns a text into glyphs once and then breaks it into lines for any width, without shaping it
 * again. Shape reads the markup, finds where lines may break, groups characters into runs of one
 * font and look, and adds up a width for each character; an ellipsis is shaped along as one more
 * character at the end. BreakLines fills lines greedily, BalanceLines may replace them with more
 * even ones, and Cut makes room for the ellipsis. These work only on the stored widths and breaks,
 * so Shape must come first.
 */
#include "engine/text/ShapedText.h"

#include <linebreak.h>

#include <algorithm>
#include <limits>
#include <numeric>

#include "engine/text/Fonts.h"
#include "engine/text/GlyphPicture.h"
#include "engine/text/Phrases.h"
#include "engine/text/TextStyle.h"

namespace engine {

constexpr char32_t ellipsis = U'…';
constexpr float missingWidth = 0.6f;
constexpr float excessAllowed = 0.001f;  // a box made as wide as its text must hold it
// Shares an array with libunibreak's own values, so it must differ from all of them.
constexpr char insidePhrase = 100;       // a line may break there, but only as a last resort

// Hiragana and katakana. Kanji don't count, so a text with kanji alone isn't treated as Japanese.
static bool IsKana(char32_t character) {
    return character >= 0x3041 && character < 0x3100;
}

static bool IsLatin(char32_t character) {
    return (character >= U'a' && character <= U'z') || (character >= U'A' && character <= U'Z');
}

// Line breaks and tabs have become plain spaces when this is asked. The no-break space of a gap
// isn't one, which keeps gaps from being trimmed.
static bool IsSpace(char32_t character) {
    return character == U' ' || character == U'\u3000';
}

/// Small kana and the long vowel mark belong to what they follow, and a line's end swallows spaces.
static bool CantBegin(char32_t character) {
    constexpr std::u32string_view small = U"ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶー\u3000";
    return small.find(character) != small.npos;
}

/// Accents and the like, which only the font of their letter can place.
static bool ClingsToLetter(char32_t character) {
    // In turn: combining accents, zero-width and direction marks, variation selectors, and the two
    // combining voicing marks of kana.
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
    // Before the ellipsis is appended, so that breaks covers the text alone, while widths has one
    // entry more.
    FindBreaks();
    marked.characters += ellipsis;
    FindRuns(style);
    glyphs.clear();
    widths.assign(marked.characters.size(), 0);
    for (size_t i = 0; i < runs.size(); ++i) {
        // Overwritten for each run; what remains is the start of the last run, which is the
        // ellipsis.
        firstOfEllipsis = glyphs.size();
        ShapeRun(i);
    }
    TextStyle plain = style;
    // Without markup a reading can't contain readings, so this recursion ends after one step.
    plain.hasMarkup = false;
    for (const Ruby& ruby : marked.rubies) {
        ShapedText reading;
        reading.Shape(ruby.text, plain);
        // Three kana of 1 em take 1.5 ems at half size. Above a single letter of 1 em they widen
        // it by 0.5: it moves 0.25 to the right and its advance becomes 1.5.
        Widen(ruby.begin, ruby.end, rubySize * reading.WidthOf(0, reading.characterCount));
    }
}

float ShapedText::WidthOf(int begin, int end) const {
    return std::accumulate(widths.begin() + begin, widths.begin() + end, 0.0f);
}

/// Moves letters apart until they are as wide as what stands above them, so that it touches no other word.
void ShapedText::Widen(int begin, int end, float width) {
    if (end <= begin) return;  // its tag was never closed
    const float missing = (width - WidthOf(begin, end)) / float(end - begin);
    if (missing <= 0) return;
    for (int i = begin; i < end; ++i)
        widths[i] += missing;
    for (size_t i = 0; i < glyphs.size(); ++i) {
        const int character = glyphs[i].character;
        if (character < begin || character >= end) continue;
        glyphs[i].x += missing / 2;
        // A letter may consist of several glyphs. All of them move together, but only the last one
        // pushes the next letter away.
        const bool isLast = i + 1 == glyphs.size() || glyphs[i + 1].character != character;
        if (isLast) glyphs[i].advance += missing;
    }
}

/// Also turns line breaks, tabs and gaps into spaces, because no font has them.
void ShapedText::FindBreaks() {
    // libunibreak must be initialised before its first use; the static does that once.
    static const bool isReady = (init_linebreak(), true);
    (void)isReady;
    breaks.resize(marked.characters.size());
    set_linebreaks_utf32(reinterpret_cast<const utf32_t*>(marked.characters.data()), marked.characters.size(),
                         "ja-strict", breaks.data());
    // Only permitted breaks are withdrawn. A line break that was written stays.
    for (size_t i = 0; i + 1 < breaks.size(); ++i)
        if (breaks[i] == LINEBREAK_ALLOWBREAK && CantBegin(marked.characters[i + 1]))
            breaks[i] = LINEBREAK_NOBREAK;
    // Characters under one reading stay on one line, because the reading is placed as a whole. The
    // place after the last of them isn't touched.
    for (const Ruby& ruby : marked.rubies)
        for (int i = ruby.begin; i + 1 < ruby.end; ++i)
            breaks[i] = LINEBREAK_NOBREAK;
    KeepPhrasesWhole();
    // Only now, since libunibreak had to see the line breaks to report them as such.
    for (char32_t& character : marked.characters)
        if (character == U'\n' || character == U'\t') character = U' ';
    for (const TextGap& gap : marked.gaps)
        marked.characters[gap.character] = U'\u00a0';  // kept at a line's end, unlike plain spaces
}

void ShapedText::KeepPhrasesWhole() {
    const bool isJapanese = std::ranges::any_of(marked.characters, IsKana);
    const Phrases* phrases = isJapanese ? Phrases::Japanese() : nullptr;
    if (!phrases) return;
    const std::vector<bool> ends = phrases->FindEnds(marked.characters);
    // Forced and forbidden breaks stay as they are; a permitted one inside a phrase is merely
    // demoted.
    for (size_t i = 0; i < breaks.size(); ++i)
        if (breaks[i] == LINEBREAK_ALLOWBREAK && !ends[i]) breaks[i] = insidePhrase;
}

void ShapedText::FindRuns(const TextStyle& style) {
    Font* plain = style.font ? style.font.Get() : World::Current().Part<Fonts>().Default();
    metrics = plain ? plain->Metrics() : FontMetrics();
    runs.clear();
    size_t span = 0;
    // One step past the text, for the ellipsis.
    for (int i = 0; i <= characterCount; ++i) {
        const bool isNewSpan = span + 1 < marked.spans.size() && marked.spans[span + 1].begin == i;
        if (isNewSpan) ++span;
        if (i == characterCount) span = 0;  // the ellipsis looks like the start of the text
        const char32_t character = marked.characters[i];
        const LetterLook& look = marked.spans[span].look;
        const bool isBold = style.bold || look.bold;
        Font* wanted = isBold && plain && plain->Bold() ? plain->Bold() : plain;
        // A clinging mark takes the font before it without asking whether that font has it. In
        // another font it would be shaped apart from its letter.
        const bool clings = !runs.empty() && ClingsToLetter(character);
        Font* font = clings ? runs.back().font.Get() : FontFor(character, wanted);
        // The ellipsis gets a run of its own even if font and look are the same, so that it can be
        // placed without the text's last letters.
        if (!runs.empty() && !isNewSpan && i < characterCount && runs.back().font == font) continue;
        // Letters are thickened when no real bold was found for them: either the plain font has to
        // serve, or a fallback font does. A glyph from the bold font itself is left alone.
        const bool isThickened = isBold && (font == plain || font != wanted);
        runs.push_back({i, font, int(span), isThickened, style.italic || look.italic});
    }
}

void ShapedText::ShapeRun(size_t index) {
    const TextRun& run = runs[index];
    const int end = index + 1 < runs.size() ? runs[index + 1].begin : characterCount + 1;
    // The glyphs of all runs share one list; this run's begin here.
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
        // Marks without an advance stay without one, or they would push their letter's neighbour
        // away. This comes before scaling, as thickening is in ems of the letter: 0.5 at double
        // size becomes (0.5 + 0.05) * 2 = 1.1.
        if (run.isThickened && glyph.advance > 0) glyph.advance += thickening;
        // After the thickening, so that bold doesn't widen a gap, but before the scale, so that a
        // size tag does.
        if (const TextGap* gap = marked.GapAt(glyph.character)) glyph.advance = gap->width;
        glyph.advance *= scale;
        glyph.x *= scale;
        glyph.y *= scale;
        // Several glyphs may add to one character. A character that no glyph names keeps the width
        // 0.
        widths[glyph.character] += glyph.advance;
    }
}

bool ShapedText::BreakLines(float width, std::vector<TextLine>& lines) const {
    bool areWordsWhole = true;
    lines.clear();
    for (int begin = 0; begin < characterCount;) {
        const int end = FindLineEnd(begin, width);
        lines.push_back(MakeLine(begin, end));
        begin = end;
        // FindLineEnd takes at least one character, so this index is valid and the loop moves on.
        const char last = breaks[size_t(end) - 1];
        if (end < characterCount && last != LINEBREAK_ALLOWBREAK && last != LINEBREAK_MUSTBREAK)
            areWordsWhole = false;
    }
    // The text still has its final line break, although the characters now show a space. It opens
    // an empty line.
    if (marked.text.ends_with('\n')) lines.push_back(MakeLine(characterCount, characterCount));
    return areWordsWhole;
}

int ShapedText::FindLineEnd(int begin, float width) const {
    float x = 0;
    int lastBreak = begin, lastInside = begin;
    for (int i = begin; i < characterCount; ++i) {
        x += widths[i];
        // Spaces may stick out of the box, as MakeLine trims them anyway. With letters and spaces
        // of 0.5 and a width of 2, "ab cd" passes the edge at "d" and breaks after the space.
        if (x > width + excessAllowed && !IsSpace(marked.characters[i])) {
            if (lastBreak > begin) return lastBreak;
            if (lastInside > begin) return lastInside;
            // A first character that is too wide stays, or the line would be empty and the text
            // never end.
            if (i > begin) return i;  // a word that is wider than the box
        }
        if (breaks[i] == LINEBREAK_MUSTBREAK) return i + 1;
        if (breaks[i] == LINEBREAK_ALLOWBREAK) lastBreak = i + 1;
        if (breaks[i] == insidePhrase) lastInside = i + 1;
    }
    return characterCount;
}

/// On the same scale as the square of a line's deviation from the average length.
float ShapedText::BreakPenalty(int place) const {
    constexpr std::u32string_view sentenceEnds = U".!?。！？", pauses = U",;:、：…—";
    // Looks past the spaces at the last real character, since a place usually comes after a space.
    const int end = WithoutSpaces(0, place);
    const char32_t last = end > 0 ? marked.characters[end - 1] : U' ';
    if (place == characterCount || sentenceEnds.find(last) != sentenceEnds.npos) return 0;
    if (pauses.find(last) != pauses.npos) return 0.2f;
    int begin = end;
    while (begin > 0 && IsLatin(marked.characters[begin - 1]))
        --begin;
    // Without Latin letters before the place, as in Japanese, the word has length 0 and isn't
    // short.
    const bool isShort = end > begin && end - begin <= 3;  // "the" and "to" belong to what follows
    return isShort ? 0.6f : 0.4f;
}

void ShapedText::BalanceLines(float width, std::vector<TextLine>& lines) const {
    constexpr size_t mostLines = 4;  // in a longer text the end doesn't stand out
    if (lines.size() < 2 || lines.size() > mostLines) return;
    std::vector<float> reach{0};  // width of the first i characters
    for (int i = 0; i < characterCount; ++i)
        reach.push_back(reach.back() + widths[i]);
    const float average = reach.back() / float(lines.size());

    // Where lines may begin and end. Places inside phrases are missing, so balancing never tears
    // one apart.
    std::vector<int> places{0};
    for (int i = 0; i < characterCount; ++i)
        if (i + 1 == characterCount || breaks[i] == LINEBREAK_ALLOWBREAK || breaks[i] == LINEBREAK_MUSTBREAK)
            places.push_back(i + 1);
    /// The cheapest way to reach a place with a given number of lines.
    struct Way {
        float price = std::numeric_limits<float>::infinity();
        size_t from = 0;
    };
    // Indexed by the number of lines used and the place reached. What can't be reached keeps an
    // infinite price, which no addition lowers.
    std::vector<std::vector<Way>> ways(lines.size() + 1, std::vector<Way>(places.size()));
    ways[0][0].price = 0;
    for (size_t count = 0; count < lines.size(); ++count)
        for (size_t from = 0; from < places.size(); ++from)
            for (size_t to = from + 1; to < places.size(); ++to) {
                const float length = reach[WithoutSpaces(places[from], places[to])] - reach[places[from]];
                // Later places only make the line longer.
                if (length > width + excessAllowed) break;
                // With an average of 10, lines of 12 and 8 cost 0.04 each. If the first ends a
                // sentence, they beat two lines of 10 that part at an ordinary place for 0.4.
                const float odd = length / average - 1;
                const float price = ways[count][from].price + odd * odd + BreakPenalty(places[to]);
                if (price < ways[count + 1][to].price) ways[count + 1][to] = {price, from};
                // After the price is noted: a line may end at a forced break but not run across
                // it.
                if (breaks[places[to] - 1] == LINEBREAK_MUSTBREAK) break;
            }

    size_t to = places.size() - 1;
    if (ways[lines.size()][to].price > std::numeric_limits<float>::max()) return;  // a word had to be torn
    // Each way knows only where its last line began, so the lines are collected from the end.
    for (size_t i = lines.size(); i > 0; --i) {
        const size_t from = ways[i][to].from;
        lines[i - 1] = MakeLine(places[from], places[to]);
        to = from;
    }
}

int ShapedText::WithoutSpaces(int begin, int end) const {
    while (end > begin && IsSpace(marked.characters[end - 1]))
        --end;
    return end;
}

TextLine ShapedText::MakeLine(int begin, int end) const {
    end = WithoutSpaces(begin, end);
    TextLine line{begin, end, WidthOf(begin, end), 0, 0};

    // The first span begins at 0 and is left out of the search, so there is always one before the
    // result, and that one holds the line's first character.
    auto span = std::upper_bound(marked.spans.begin() + 1, marked.spans.end(), begin,
                                 [](int place, const TextSpan& span) { return place < span.begin; });
    float scale = (span - 1)->look.scale;
    for (; span != marked.spans.end() && span->begin < end; ++span)
        scale = std::max(scale, span->look.scale);
    // Lines are centered on their capitals, so that a word on a button stands in the button's middle.
    line.above = scale * (metrics.lineHeight + metrics.capitalHeight) / 2;
    // The sum of both is the line height and their difference the capital height. With 1.2 and 0.7
    // they are 0.95 and 0.25, and the middle, 0.35 above the baseline, is that of the capitals.
    line.below = scale * (metrics.lineHeight - metrics.capitalHeight) / 2;
    for (const Ruby& ruby : marked.rubies)
        if (ruby.end > ruby.begin && ruby.begin >= begin && ruby.begin < end) {
            // Added once, however many readings the line has. A reading counts for the line in
            // which its characters begin.
            line.above += rubyRoom;
            break;
        }
    return line;
}

void ShapedText::Cut(TextLine& line, float width) const {
    // May take every letter; the ellipsis then stands alone even if it is too wide. The line's
    // width never includes it.
    while (line.end > line.begin && line.width + EllipsisWidth() > width)
        line.width -= widths[--line.end];
    // Keeps the ellipsis close to a letter. With letters of 0.5, an ellipsis of 1 and room for
    // 3.5, "Open the" shrinks to "Open " and then to "Open".
    while (line.end > line.begin && IsSpace(marked.characters[line.end - 1]))
        line.width -= widths[--line.end];
    line.isCut = true;
}

}  // namespace engine
