/*
 * Feeds marked-up text to ReadMarkup and checks the resulting characters, spans, gaps and
 * readings. Positions count code points, not bytes. What isn't a valid tag must stay in the text
 * as it was written. Describe turns the spans into one string, so that a whole result can be
 * compared at once.
 */
#include "engine/text/Markup.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

/// The text with a description of each span: "The {b}door{} is {#e8505b}locked".
std::string Describe(const MarkedText& marked) {
    std::string result;
    for (size_t i = 0; i < marked.spans.size(); ++i) {
        const LetterLook& look = marked.spans[i].look;
        std::string description;
        if (look.bold) description += "b";
        if (look.italic) description += "i";
        if (look.underline) description += "u";
        if (look.strikethrough) description += "s";
        if (look.color) description += look.color->Hex();
        // The half rounds to the nearest percent.
        if (look.scale != 1) description += std::to_string(int(look.scale * 100 + 0.5f)) + "%";
        // A plain first span is left out, while later ones show as "{}", the return to the plain
        // look.
        if (i > 0 || !description.empty()) result += "{" + description + "}";
        // A span has no end of its own: it reaches to the next one or to the end of the text.
        const size_t end = i + 1 < marked.spans.size() ? marked.spans[i + 1].begin : marked.characters.size();
        for (size_t j = marked.spans[i].begin; j < end; ++j)
            result += marked.characters[j] < 0x80 ? char(marked.characters[j]) : '?';
    }
    return result;
}

TEST(MarkupTest, ReadsTagsAndLeavesTheRestAsItWasWritten) {
    struct Case {
        const char* text;
        const char* expected;
    };
    // A closing tag ends the innermost open tag of its kind, so tags may overlap, and one that has
    // nothing to close remains as text. An inner size replaces the outer one instead of
    // multiplying it. Tags with nothing between them leave no span.
    for (const Case& one : {
             Case{"The <b>door</b> is <color=#e8505b>locked</color>.", "The {b}door{} is {#e8505b}locked{}."},
             Case{"<i>a<b>b</i>c</b>d", "{i}a{bi}b{b}c{}d"},
             Case{"<size=50%><size=200%>a</size>b</size>c", "{200%}a{50%}b{}c"},
             Case{"<u><s><b></b>to the end", "{us}to the end"},
             Case{"<b><b>a</b>b</b>c</b>", "{b}ab{}c</b>"},
             Case{"1 < 2 > 0, <3, <<b>x", "1 < 2 > 0, <3, <{b}x"},
             Case{"<color=#12><color=red><color=#1234567><size=0%><size=9999%><size=-5%><size=12><B><b ><>",
                  "<color=#12><color=red><color=#1234567><size=0%><size=9999%><size=-5%><size=12><B><b ><>"},
             Case{"<color=#e8505b", "<color=#e8505b"},
             Case{"<b>", ""},
             Case{"", ""},
         }) {
        MarkedText marked;
        ReadMarkup(one.text, true, marked);
        EXPECT_EQ(Describe(marked), one.expected) << one.text;
        // Reads into the same object again, so nothing of the first reading may remain.
        ReadMarkup(one.text, false, marked);
        EXPECT_EQ(marked.text, one.text) << "without markup";
    }
}

TEST(MarkupTest, LeavesRoomForOtherThings) {
    MarkedText marked;
    ReadMarkup("Hold <gap=150% clock>.<gap=20%><gap=0% x><gap=5 x>", true, marked);
    // One placeholder character stands for the gap, at index 5 after "Hold ". Gaps without a name,
    // width or percent sign remain as text.
    EXPECT_EQ(marked.text, "Hold \uFFFC.<gap=20%><gap=0% x><gap=5 x>");
    ASSERT_EQ(marked.gaps.size(), 1);
    EXPECT_EQ(marked.gaps[0].character, 5);
    EXPECT_EQ(marked.gaps[0].width, 1.5f);
    EXPECT_EQ(marked.gaps[0].name, "clock");
}

TEST(MarkupTest, SaysHowLettersAreRead) {
    MarkedText marked;
    ReadMarkup("一つの<r=あな>穴</r>と<ruby=くさ>草原</ruby>、<r=x>", true, marked);
    EXPECT_EQ(marked.text, "一つの穴と草原、");
    ASSERT_EQ(marked.rubies.size(), 3);
    EXPECT_EQ(marked.rubies[0].text, "あな");
    // Three characters come before it, and the end is exclusive: 3 to 4 covers one character.
    EXPECT_EQ(marked.rubies[0].begin, 3);
    EXPECT_EQ(marked.rubies[0].end, 4);
    EXPECT_EQ(marked.rubies[1].end - marked.rubies[1].begin, 2);
    EXPECT_EQ(marked.rubies[2].end, marked.rubies[2].begin) << "stands above nothing";
}

TEST(MarkupTest, CountsCodePointsAndSurvivesBrokenOnes) {
    struct Case {
        std::string text;
        std::u32string characters;
    };
    // A broken sequence becomes a replacement character, and the "(" after one survives. Carriage
    // returns and control characters vanish, except line breaks and tabs. The last literal is
    // split because "\x01" would otherwise take in the 3 as another digit.
    for (const Case& one :
         {Case{"猫 é𠮷", U"猫 é𠮷"}, Case{"a\xff\xc3(\xe7\x8c", U"a\ufffd\ufffd(\ufffd"},  // truncated
          Case{"\xc0\xaf\xed\xa0\x80", U"\ufffd\ufffd\ufffd"},  // overlong; half a pair
          Case{"1\r\n2\t\x01"
               "3\x7f\xc2\x85",
               U"1\n2\t3"}}) {
        MarkedText marked;
        ReadMarkup(one.text, true, marked);
        EXPECT_TRUE(marked.characters == one.characters) << marked.text;
    }
}

}  // namespace
}  // namespace engine
