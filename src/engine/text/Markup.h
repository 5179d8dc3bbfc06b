#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/basics/Color.h"

namespace engine {

/// How letters differ from the style of their text.
struct LetterLook {
    bool bold = false;
    bool italic = false;
    bool underline = false;
    bool strikethrough = false;
    float scale = 1;
    std::optional<Color> color;

    bool operator==(const LetterLook&) const = default;
};

/// Letters with the same look. They end where the next span begins.
struct TextSpan {
    int begin;
    LetterLook look;
};

/// How to read some characters: small letters above them.
struct Ruby {
    int begin, end;
    std::string text;
};

/// Room between the letters for something else.
struct TextGap {
    int character;  // the gap counts as a character itself
    float width;    // in ems
    std::string name;
};

/// A text without its markup. Places in it count characters (code points), never bytes.
struct MarkedText {
    std::string text;
    std::u32string characters;    // the same text
    std::vector<TextSpan> spans;  // at least one; the first begins at 0
    std::vector<Ruby> rubies;     // in the order in which they begin
    std::vector<TextGap> gaps;    // likewise

    /// Null if this character is a letter.
    const TextGap* GapAt(int character) const;
};

/// Reads a text such as
///
///     The <b>door</b> is <color=#e8505b>locked</color>, says a <size=70%>tiny</size> voice.
///
/// There are <b> <i> <u> <s> <color=#rrggbb> <color=#rrggbbaa> <size=120%>, each with its end tag; without
/// that, a tag holds for the rest of the text. <r=あな>穴</r> says how a character is read; <ruby=..> is the
/// same. <gap=150% clock> leaves room for something called "clock", which other code draws there, one and a
/// half times as wide as the letters' size. Anything else shows as it was written. Control characters are
/// left out, except line breaks and tabs.
void ReadMarkup(std::string_view text, bool hasMarkup, MarkedText& result);

}  // namespace engine
