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

/// Letters of one look. They end where the next span begins.
struct TextSpan {
    int begin;
    LetterLook look;
};

/// How some characters are read: small letters above them.
struct Ruby {
    int begin, end;
    std::string text;
};

/// Room between the letters for something that isn't one.
struct TextGap {
    int character;  // it is one itself
    float width;    // in ems
    std::string name;
};

/// A text without its markup. Places in it are counted in characters (code points), never in bytes.
struct MarkedText {
    std::string text;
    std::u32string characters;    // the same
    std::vector<TextSpan> spans;  // at least one; the first begins at 0
    std::vector<Ruby> rubies;     // in the order in which they begin
    std::vector<TextGap> gaps;    // likewise

    /// None if it is a letter.
    const TextGap* GapAt(int character) const;
};

/// Reads a text such as
///
///     The <b>door</b> is <color=#e8505b>locked</color>, says a <size=70%>tiny</size> voice.
///
/// There are <b> <i> <u> <s> <color=#rrggbb> <color=#rrggbbaa> <size=120%>, each with its end; one without an
/// end holds for the rest. <r=あな>穴</r> says how a character is read; <ruby=..> is the same. <gap=150%
/// clock> leaves room for something called "clock", which other code draws there, one and a half times as
/// wide as the letters' size. Anything else shows as it was written. Control characters are left out, except
/// line breaks and tabs.
void ReadMarkup(std::string_view text, bool hasMarkup, MarkedText& result);

}  // namespace engine
