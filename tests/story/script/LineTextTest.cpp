/*
 * Checks how a line's markup is parsed into attributes and how these keep their place when the
 * text changes. The tests read a marked-up line, alter it by deleting, adding a speaker or filling
 * in a translation, and compare the outcome as one string built by Describe. Positions and lengths
 * count characters rather than bytes, and refer to the text without its markup.
 */
#include "story/script/LineText.h"

#include <gtest/gtest.h>

namespace quib {
namespace {

/// The text, followed by each attribute's position and length: "the text {name 2+3 size=2}".
std::string Describe(const LineText& line) {
    std::string result = line.text;
    for (const LineAttribute& attribute : line.attributes) {
        result += " {" + attribute.name + " " + std::to_string(attribute.position) + "+" +
                  std::to_string(attribute.length);
        for (const LineProperty& property : attribute.properties) {
            // Indexed by the number of the property's kind, so the order must follow that of the
            // kinds.
            constexpr const char* kinds[] = {"", " (whole)", " (real)", " (truth)"};
            result += " " + property.name + "=" + property.text + kinds[int(property.kind)];
        }
        result += "}";
    }
    return result;
}

// Markup that can't be read stays in the text and reading goes on behind it: in "1[[a/]" the first
// bracket is kept, so the attribute lands at 2. A closing tag ends the latest open one of its
// name, hence the lengths 2 and 1 for the nested a's.
TEST(LineTextTest, MarkupBecomesAttributes) {
    struct Case {
        const char* text;
        const char* expected;
        const char* mistake;
    };
    for (const Case& one : {
             Case{"plain", "plain", ""},
             Case{"[expr=shock/]Oh!", "Oh! {expr 0+0 expr=shock}", ""},
             Case{"[ window = mind / ]  Hm.", "Hm. {window 0+0 window=mind}", ""},
             Case{"Wait [pause/] here", "Wait here {pause 5+0}", ""},
             Case{"猫が[ts=10]とても[/ts]好き", "猫がとても好き {ts 2+3 ts=10 (whole)}", ""},
             Case{"[dname=Duskvane, too/]No", "No {dname 0+0 dname=Duskvane, too}", ""},
             Case{"[a=1.5 b=under the bed c = true/]", " {a 0+0 a=1.5 (real) b=under the bed c=true (truth)}",
                  ""},
             Case{"[wave size=2]x[/wave]", "x {wave 0+1 size=2 (whole)}", ""},
             Case{"[a]1[b]2[/a]3[/b]", "123 {a 0+2} {b 1+2}", ""},
             Case{"[a][a]1[/a]2[/a]", "12 {a 0+2} {a 0+1}", ""},
             Case{"\\[a\\] \\\\ \\{x\\} C\\D", "[a] \\ {x} C\\D", ""},
             Case{"[expr=/]x", "x {expr 0+0 expr=}", ""},
             Case{"1[a]2", "12 {a 1+1}", "1: [/a] after this, or [a/]"},
             Case{"1[/a]2", "1[/a]2", "1: the beginning of what ends here"},
             Case{"1[2", "1[2", "1: ] after this, or \\[ for a bracket in the text"},
             Case{"1[[a/]", "1[ {a 2+0}", "1: ] after this, or \\[ for a bracket in the text"},
             Case{"[]", "[]", "0: markup such as [name], [name=value] or [/name]"},
             Case{"[a b/]", "[a b/]", "0: markup such as [name], [name=value] or [/name]"},
         }) {
        LineText line;
        const LineText::Mistake mistake = line.Read(one.text);
        EXPECT_EQ(Describe(line), one.expected) << one.text;
        const std::string place = mistake.expected.empty() ? "" : std::to_string(mistake.at) + ": ";
        EXPECT_EQ(place + mistake.expected, one.mistake) << one.text;
    }
}

// Before the cuts the text is 01猫34567, with a at 1+4, b at 3+1, c at 6+2 and d at 8+0. Cutting
// two characters at 2 takes the only one of b, which stays with length 0.
TEST(LineTextTest, DeletingTextMovesTheRest) {
    LineText line;
    line.Read("0[a]1猫[b]3[/b]4[/a]5[c]67[/c][d/]");
    line.Delete(2, 2);
    EXPECT_EQ(Describe(line), "014567 {a 1+2} {b 2+0} {c 4+2} {d 6+0}") << "cut out of the middle";
    // Takes out the characters under the attribute and the attribute itself; b lay inside and
    // moves to where the cut began.
    line.Delete(*line.Find("a"));
    EXPECT_EQ(Describe(line), "0567 {b 1+0} {c 2+2} {d 4+0}");
    line.Delete(3, 100);
    EXPECT_EQ(Describe(line), "056 {b 1+0} {c 2+1} {d 3+0}") << "more than there is";
}

TEST(LineTextTest, TheSpeakerStandsInFrontAndCanBeTakenOut) {
    LineText line;
    line.Read("[ts=5]Hi[/ts]");
    line.AddSpeaker("Zoë");
    EXPECT_EQ(Describe(line), "Zoë: Hi {character 0+5 name=Zoë} {ts 5+2 ts=5 (whole)}");
    // The attribute covers name, colon and space, 5 characters here, so deleting it gives back the
    // line as it was read.
    line.Delete(*line.Find("character"));
    EXPECT_EQ(Describe(line), "Hi {ts 0+2 ts=5 (whole)}");
}

TEST(LineTextTest, ATranslationsOwnMarkupCountsBeforeThatOfTheOriginal) {
    LineText original, translation;
    original.Read("[expr=shock/][window=spike/][wave]No[/wave]!");
    translation.Read("[expr=happy/]いや");
    translation.AddMissing(original);
    // The translation's own expr wins, the missing window is put at the end of the text, and wave,
    // which encloses text, is not taken over.
    EXPECT_EQ(Describe(translation), "いや {expr 0+0 expr=happy} {window 2+0 window=spike}");
    translation.Read("[a=1/][a=2/]");
    EXPECT_EQ(translation.Find("a")->Find("a")->number, 1) << "of two the first";
}

TEST(LineTextTest, TextFromElsewhereKeepsItsBrackets) {
    LineText line;
    line.Read("Press " + EscapeMarkup("[b/] \\ ]") + "!");
    EXPECT_EQ(Describe(line), "Press [b/] \\ ]!");
}

}  // namespace
}  // namespace quib
