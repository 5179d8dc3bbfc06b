/*
 * Goes through a text once, front to back, and parts the letters from what the tags say about
 * them. A tag changes the counters and stacks of what is open, or notes a place; the next letter
 * appended then compares the resulting look with the last span's and begins a new span if they
 * differ. A tag that can't be applied stays in the text and comes out as letters.
 */
#include "engine/text/Markup.h"

#include <algorithm>
#include <charconv>

#include "engine/text/Utf8.h"

namespace engine {
namespace {

class MarkupReader {
public:
    explicit MarkupReader(MarkedText& result) : result(result) {
        result.text.clear();
        result.characters.clear();
        // One plain span exists even for an empty text, so StartSpan has a last one to compare
        // with.
        result.spans.assign(1, {});
        result.rubies.clear();
        result.gaps.clear();
    }

    void Read(std::string_view text, bool hasMarkup) {
        while (!text.empty()) {
            // A refused tag leaves the text untouched, so only its '<' is taken as a letter and
            // reading goes on right behind it. A good tag further on still counts.
            if (hasMarkup && text.front() == '<' && TakeTag(text)) continue;
            Append(TakeCharacter(text));
        }
    }

private:
    bool TakeTag(std::string_view& text) {
        const bool isLong = text.starts_with("<r") || text.starts_with("<gap=");
        // In bytes, with both brackets. sizeof also counts the final zero, which makes 18. A kana
        // takes three of the 100 bytes that readings and gap names may use.
        const size_t longest = isLong ? 100 : sizeof "<color=#rrggbbaa>";  // a text full of '<' stays quick
        size_t end = text.substr(0, longest).find('>');
        if (end == text.npos || !Apply(text.substr(1, end - 1))) return false;
        text.remove_prefix(end + 1);
        return true;
    }

    bool Apply(std::string_view tag) {
        if (tag == "b" || tag == "/b") return Count(bold, tag);
        if (tag == "i" || tag == "/i") return Count(italic, tag);
        if (tag == "u" || tag == "/u") return Count(underline, tag);
        if (tag == "s" || tag == "/s") return Count(strikethrough, tag);
        if (tag == "/color") return Drop(colors);
        if (tag == "/size") return Drop(scales);
        if (tag == "/r" || tag == "/ruby") return EndRuby();
        if (tag.starts_with("r=")) return BeginRuby(tag.substr(2));
        if (tag.starts_with("ruby=")) return BeginRuby(tag.substr(5));
        if (tag.starts_with("color=")) return Add(colors, Color::FromHex(tag.substr(6)));
        if (tag.starts_with("size=")) return Add(scales, ReadPercent(tag.substr(5)));
        if (tag.starts_with("gap=")) return AddGap(tag.substr(4));
        return false;
    }

    static bool Count(int& open, std::string_view tag) {
        // The count is at least 1 after this, so the result is true.
        if (tag.front() != '/') return ++open;
        if (open == 0) return false;
        --open;
        return true;
    }
    template <class T>
    static bool Add(std::vector<T>& open, const std::optional<T>& value) {
        if (value) open.push_back(*value);
        return value.has_value();
    }
    template <class T>
    static bool Drop(std::vector<T>& open) {
        if (open.empty()) return false;
        open.pop_back();
        return true;
    }

    /// Without its end tag, a reading stands above nothing and isn't shown.
    bool BeginRuby(std::string_view reading) {
        // An end equal to the beginning marks a reading whose end tag hasn't come; EndRuby goes by
        // that.
        const int begin = int(result.characters.size());
        result.rubies.push_back({begin, begin, std::string(reading)});
        return true;
    }
    bool EndRuby() {
        if (result.rubies.empty() || result.rubies.back().end > result.rubies.back().begin) return false;
        result.rubies.back().end = int(result.characters.size());
        return true;
    }

    bool AddGap(std::string_view gap) {
        // Without a space, npos becomes the size, which is refused below. In "150% clock" the
        // space is at 4, so the width is 1.5 and the name "clock".
        const size_t space = std::min(gap.find(' '), gap.size());
        const std::optional<float> width = ReadPercent(gap.substr(0, space));
        if (!width || space == gap.size()) return false;
        // Must come before the gap's own character is appended, as the count is then that
        // character's place.
        result.gaps.push_back({int(result.characters.size()), *width, std::string(gap.substr(space + 1))});
        constexpr char32_t anythingElse = 0xfffc;
        Append(anythingElse);
        return true;
    }

    static std::optional<float> ReadPercent(std::string_view text) {
        int percent = 0;
        auto [end, error] = std::from_chars(text.begin(), text.end(), percent);
        // Only the percent sign may follow the digits: "120" and "1.5%" are refused.
        if (error != std::errc() || std::string_view(end, text.end()) != "%") return std::nullopt;
        if (percent < 1 || percent > 1000) return std::nullopt;
        return percent / 100.0f;
    }

    void Append(char32_t character) {
        const bool isControl = character < 0x20 || (character >= 0x7f && character < 0xa0);
        // A carriage return goes too, so a Windows line end leaves a single break.
        if (isControl && character != '\n' && character != '\t') return;
        StartSpan();
        result.characters += character;
        AppendCharacter(result.text, character);
    }

    void StartSpan() {
        LetterLook look{bold > 0, italic > 0, underline > 0, strikethrough > 0, 1, std::nullopt};
        // The innermost size counts alone: 50% inside 200% gives 0.5, not 1.
        if (!scales.empty()) look.scale = scales.back();
        if (!colors.empty()) look.color = colors.back();
        if (look == result.spans.back().look) return;
        const int begin = int(result.characters.size());
        // A look that holds from the first letter replaces the plain span; otherwise two spans
        // would begin at 0.
        if (begin == 0) result.spans.clear();
        result.spans.push_back({begin, look});
    }

    MarkedText& result;
    int bold = 0, italic = 0, underline = 0, strikethrough = 0;  // how many tags are open
    std::vector<float> scales;
    std::vector<Color> colors;
};

}  // namespace

const TextGap* MarkedText::GapAt(int character) const {
    auto found = std::ranges::find(gaps, character, &TextGap::character);
    return found == gaps.end() ? nullptr : &*found;
}

void ReadMarkup(std::string_view text, bool hasMarkup, MarkedText& result) {
    MarkupReader(result).Read(text, hasMarkup);
}

}  // namespace engine
