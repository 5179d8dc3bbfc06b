/*
 * Places a shaped text in a box and keeps the result until text, style or box change. Shape
 * decides what is out of date; LayOut then chooses the letter size, breaks, balances and cuts the
 * lines, and places lines, glyphs and readings in that order, since each step uses the one before.
 * ShapedText works in ems, so widths are divided by the letter size on the way in and multiplied
 * on the way out. In the box y points up from its lower edge.
 */
#include "engine/text/TextLayout.h"

#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>
#include <limits>

#include "engine/text/TextPainter.h"

namespace engine {

constexpr float endless = std::numeric_limits<float>::infinity();
constexpr float overhangTolerance = 0.001f;  // in ems

TextLayout::TextLayout() = default;
TextLayout::TextLayout(const TextLayout&) = default;
TextLayout& TextLayout::operator=(const TextLayout&) = default;
TextLayout::~TextLayout() = default;

// What changes the glyphs themselves. The size isn't among it, because shaped lengths are in ems.
// A style field that affects glyphs belongs here and one that only moves them in LayAlike, or a
// change to it would go unnoticed.
static bool ShapeAlike(const TextStyle& one, const TextStyle& other) {
    return one.font == other.font && one.bold == other.bold && one.italic == other.italic &&
           one.hasMarkup == other.hasMarkup;
}

static bool LayAlike(const TextStyle& one, const TextStyle& other) {
    return one.size == other.size && one.minSize == other.minSize && one.horizontal == other.horizontal &&
           one.vertical == other.vertical && one.lineSpacing == other.lineSpacing &&
           one.wraps == other.wraps && one.overflow == other.overflow;
}

void TextLayout::Shape(std::string_view newText, const TextStyle& newStyle) {
    if (!isShaped || text != newText || !ShapeAlike(style, newStyle)) {
        text = newText;
        shaped.Shape(text, newStyle);
        isShaped = true;
        isLaid = false;
    }
    // Compares with the style of the last call, so it must come before the new one is stored.
    if (!LayAlike(style, newStyle)) isLaid = false;
    // Marks the measurement as out of date.
    if (!isLaid) measuredWidth = -1;
    style = newStyle;
}

void TextLayout::LayOut(std::string_view newText, const TextStyle& newStyle, glm::vec2 newBox) {
    Shape(newText, newStyle);
    if (isLaid && box == newBox) return;
    box = newBox;
    isLaid = true;
    letterSize = style.overflow == TextOverflow::Shrink ? FindLetterSize() : style.size;
    // Needed even after FindLetterSize, which leaves behind the lines of the last size it tried.
    BreakLines(letterSize, box.x, lines);
    if (letterSize > 0) shaped.BalanceLines(box.x / letterSize, lines);
    // After balancing, which would make new lines without the cuts.
    if (style.overflow == TextOverflow::Cut) CutLines();
    size = Measure(lines) * letterSize;
    PlaceLines();
    PlaceGlyphs();
    PlaceRubies();
}

glm::vec2 TextLayout::PreferredSize(std::string_view newText, const TextStyle& newStyle, float width) {
    Shape(newText, newStyle);
    if (width != measuredWidth) {
        // Into lines of its own, so that asking for a size doesn't disturb a finished layout. The
        // full size is used, even for a style that shrinks.
        BreakLines(style.size, width, measuredLines);
        if (style.size > 0) shaped.BalanceLines(width / style.size, measuredLines);
        measuredSize = Measure(measuredLines) * style.size;
        measuredWidth = width;
    }
    return measuredSize;
}

bool TextLayout::BreakLines(float letters, float width, std::vector<TextLine>& result) const {
    // Without wrapping, or at size 0, only the line breaks in the text end a line.
    return shaped.BreakLines(style.wraps && letters > 0 ? width / letters : endless, result);
}

/// The largest size at which everything fits. Letters shrink before a word is torn apart, unless even the
/// smallest ones don't help.
float TextLayout::FindLetterSize() {
    const float largest = style.size;
    // A minimum above the normal size gives way to it, and a negative one becomes 0.
    float smallest = std::max(std::min(style.minSize, largest), 0.0f);
    // If even the smallest letters tear a word, whole words are no longer demanded, or nothing
    // would ever fit.
    const bool canKeepWords = BreakLines(smallest, box.x, lines);
    auto fits = [&](float letters) {
        const bool areWordsWhole = BreakLines(letters, box.x, lines);
        const glm::vec2 room = Measure(lines) * letters;
        return (areWordsWhole || !canKeepWords) && room.x <= box.x + overhangTolerance * letters &&
               room.y <= box.y + overhangTolerance * letters;
    };
    if (fits(largest)) return largest;
    float tooLarge = largest;
    constexpr int steps = 8;  // finer ones can't be seen
    // Halves the range each time: between 10 and 42 the result is at most 0.125 below the size
    // sought. The lower bound is a size that fitted or the minimum, which is returned even if it
    // doesn't fit.
    for (int i = 0; i < steps; ++i) {
        const float middle = (smallest + tooLarge) / 2;
        (fits(middle) ? smallest : tooLarge) = middle;
    }
    return smallest;
}

void TextLayout::CutLines() {
    if (letterSize <= 0) return;
    const glm::vec2 room = box / letterSize + overhangTolerance;
    const size_t all = lines.size();
    // The first line stays even if it is too high for the box.
    while (lines.size() > 1 && Measure(lines).y > room.y)
        lines.pop_back();
    for (TextLine& line : lines)
        if (line.width > room.x) shaped.Cut(line, room.x);
    // The ellipsis tells that lines are missing, even if this one would fit. A line cut above
    // already has it.
    if (lines.size() < all && !lines.back().isCut) shaped.Cut(lines.back(), room.x);
}

/// In ems.
glm::vec2 TextLayout::Measure(const std::vector<TextLine>& measured) const {
    glm::vec2 room{0};
    for (const TextLine& line : measured) {
        const float height = line.above + line.below;
        room.x = std::max(room.x, line.width + (line.isCut ? shaped.EllipsisWidth() : 0));
        // The first line counts with its plain height, later ones with the spacing. Three lines of
        // 1.2 with a spacing of 1.5 make 4.8. PlaceLines must step by the same amounts.
        room.y += &line == &measured.front() ? height : height * style.lineSpacing;
    }
    return room;
}

void TextLayout::PlaceLines() {
    auto share = [](int alignment) { return float(alignment) / 2; };
    // The top edge of the text. In a box of 100, a text of 40 starts at 100, 70 or 40 for the
    // alignments 0, 1 and 2.
    float y = size.y + (box.y - size.y) * (1 - share(int(style.vertical)));
    lineStarts.clear();
    for (const TextLine& line : lines) {
        const float width = (line.width + (line.isCut ? shaped.EllipsisWidth() : 0)) * letterSize;
        // The extra spacing goes above a line, so the first has none.
        if (!lineStarts.empty()) y -= (line.above + line.below) * (style.lineSpacing - 1) * letterSize;
        y -= line.above * letterSize;
        lineStarts.push_back({(box.x - width) * share(int(style.horizontal)), y});
        y -= line.below * letterSize;
    }
}

void TextLayout::PlaceGlyphs() {
    glyphs.clear();
    const std::vector<ShapedGlyph>& all = shaped.Glyphs();
    const std::vector<TextRun>& runs = shaped.Runs();
    // Glyphs and runs are in the order of the characters, so both indices go on from line to line
    // and never back.
    size_t next = 0;
    int run = 0;
    for (size_t i = 0; i < lines.size(); ++i) {
        glm::vec2 pen = lineStarts[i];
        auto place = [&](const ShapedGlyph& glyph, int character, int itsRun) {
            glyphs.push_back(
                {pen + glm::vec2(glyph.x, glyph.y) * letterSize, glyph.glyph, character, itsRun});
            pen.x += glyph.advance * letterSize;
        };
        for (; next < all.size() && all[next].character < lines[i].end; ++next) {
            while (run + 1 < int(runs.size()) && runs[run + 1].begin <= all[next].character)
                ++run;
            // Spaces trimmed from a line and letters cut off it belong to no line and are passed
            // over here.
            if (all[next].character >= lines[i].begin) place(all[next], all[next].character, run);
        }
        // The ellipsis takes the number of the first character left out, and the last run, which
        // is its own.
        for (size_t j = shaped.FirstOfEllipsis(); lines[i].isCut && j < all.size(); ++j)
            place(all[j], lines[i].end, int(runs.size()) - 1);
    }
}

void TextLayout::PlaceRubies() {
    rubies.clear();
    for (const Ruby& ruby : shaped.Marked().rubies) {
        const int line = LineOf(ruby.begin);
        // Skips a reading that was never closed, and one whose first character was cut off or
        // trimmed. If its whole line was dropped, LineOf gives the last line left, which ends
        // before it.
        if (lines.empty() || ruby.end <= ruby.begin || ruby.begin >= lines[line].end) continue;
        TextStyle small = style;
        small.size = letterSize * ShapedText::rubySize;
        small.horizontal = HorizontalAlignment::Center;
        small.overflow = TextOverflow::Run;
        // As in ShapedText, where the reading's width was taken without markup. It also ends the
        // recursion.
        small.wraps = small.hasMarkup = false;
        const float left = DistanceTo(ruby.begin, line);
        PlacedRuby& placed = rubies.emplace_back();
        placed.character = ruby.begin;
        // The box is as wide as the characters below, so centering puts the reading in their
        // middle. A longer one sticks out evenly.
        placed.text.LayOut(ruby.text, small, {DistanceTo(ruby.end, line) - left, 0});
        if (placed.text.lineStarts.empty()) continue;
        // Undoes the baseline's offset within the small box. At size 20 the reading's baseline
        // must be 19.2 above the line's; if it lies at -3 in its box, the box goes to 22.2.
        const float baseline = ShapedText::rubyPlace * letterSize - placed.text.lineStarts[0].y;
        placed.place = lineStarts[line] + glm::vec2(left, baseline);
    }
}

int TextLayout::LineOf(int character) const {
    auto next = std::upper_bound(lines.begin(), lines.end(), character,
                                 [](int place, const TextLine& line) { return place < line.begin; });
    // Spaces trimmed from a line's end count as part of that line. The result is 0 even if there
    // are no lines, so callers check for that.
    return std::max(int(next - lines.begin()) - 1, 0);
}

float TextLayout::DistanceTo(int character, int line) const {
    float distance = 0;
    // Stops at the line's end, so a trimmed or cut character lies there and has no width.
    for (int i = lines[line].begin; i < std::min(character, lines[line].end); ++i)
        distance += shaped.Width(i);
    return distance * letterSize;
}

Rect TextLayout::CharacterPlace(int character) const {
    if (lines.empty()) return {{0, 0}, {0, 0}};
    const int line = LineOf(character);
    const float left = DistanceTo(character, line);
    const float height = (lines[line].above + lines[line].below) * letterSize;
    return {lineStarts[line] + glm::vec2(left, -lines[line].below * letterSize),
            {DistanceTo(character + 1, line) - left, height}};
}

void TextLayout::Draw(DrawList& list, const glm::mat4& toWorld, const Color& tint, int maxCharacters) {
    Draw(list, toWorld, tint, maxCharacters, {});
}

void TextLayout::Draw(DrawList& list, const glm::mat4& toWorld, const Color& tint, int maxCharacters,
                      const DrawStyle& drawStyle) {
    // One more than the count is above every character's number, also above that of an ellipsis.
    const int shown = maxCharacters < 0 ? CharacterCount() + 1 : maxCharacters;
    TextPainter(*this, list, toWorld, tint, drawStyle).Draw(shown);
    // A reading appears whole as soon as the first character below it does.
    for (PlacedRuby& ruby : rubies)
        if (ruby.character < shown)
            ruby.text.Draw(list, glm::translate(toWorld, glm::vec3(ruby.place, 0)), tint, -1, drawStyle);
}

}  // namespace engine
