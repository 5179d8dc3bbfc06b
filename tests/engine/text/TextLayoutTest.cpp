/*
 * Lays out short texts in boxes and checks lines, sizes and places of characters. At a letter size
 * of 1, a kana is one unit wide, so the width of a box is the number of kana it holds. The
 * fixture's style and layout are used again and again within a test, so a changed setting lasts
 * until it is set back.
 */
#include <limits>

#include "engine/text/TextTest.h"

namespace engine {
namespace {

using TextLayoutTest = TextTest;

TEST_F(TextLayoutTest, BreaksLinesWhereTheLanguageAllowsIt) {
    struct Case {
        const char* text;
        float width;
        const char* lines;
    };
    // A bar stands for each line break. At width 4 the full stop in the fifth case would begin a
    // line, so the letter before it moves down as well. A box without any width still gets one
    // letter on each line.
    for (const Case& one : {
             Case{"The door is locked", 5, "The door |is locked"},
             Case{"one\ntwo\n\nthree", 99, "one\n|two\n|\n|three"},
             Case{"Schifffahrt", 2.2f, "Schi|fffa|hrt"}, Case{"うさぎがいました", 4, "うさぎが|いました"},
             Case{"うさぎが。いま", 4, "うさぎ|が。いま"},   // no line begins with a full stop
             Case{"あい「うさぎ」", 3, "あい|「うさ|ぎ」"},  // no line ends with an opening bracket
             Case{"ぼうしは読んだ", 5, "ぼうしは|読んだ"},   // words stay whole
             Case{"見て、なかったことに。", 9,
                  "見て、|なかったことに。"},  // even if half of the word would fit
             Case{"床がぬれた。もう助けてよいぞ。", 10,
                  "床がぬれた。|もう助けてよいぞ。"},  // prefers to break between sentences
             Case{"The door is locked. I knew it", 11, "The door is locked. |I knew it"},
             Case{"One behind the other sleeps", 9, "One behind |the other sleeps"},
             Case{"I know who has the key", 11, "I know who |has the key"},  // no word is left alone
             Case{"じゃなーいよ", 3, "じゃ|なーい|よ"},           // no line begins with a small kana
             Case{"ab", 0, "a|b"}, Case{"a    b", 1, "a    |b"},  // spaces may hang over the edge
         }) {
        layout.LayOut(one.text, style, {one.width, 1});
        EXPECT_EQ(LinesOf(layout), one.lines);
    }
    style.wraps = false;
    layout.LayOut("The door is locked", style, {1, 1});
    EXPECT_EQ(layout.LineCount(), 1);
}

TEST_F(TextLayoutTest, ReadingsHaveRoomAndAreNotSplit) {
    // Five kana would fit, but the break may not separate the two characters that share a reading,
    // so both move down.
    layout.LayOut("うさぎの<r=そうげん>草原</r>だ", style, {5, 1});
    EXPECT_EQ(LinesOf(layout), "うさぎの|草原だ");
    EXPECT_EQ(layout.CharacterCount(), 7) << "it is no letter of its own";
    // The line with the reading is higher, as it needs room above the letters.
    EXPECT_GT(layout.CharacterPlace(4).size.y, layout.CharacterPlace(0).size.y);

    style.wraps = false;
    // The reading is 7 * 0.5 = 3.5 wide and its two characters only 2, so the next letter has to
    // start at 3.5.
    layout.LayOut("<r=たからばこたち>宝箱</r>だ", style, {5, 1});
    EXPECT_NEAR(layout.CharacterPlace(2).min.x, 3.5f, 0.05f) << "seven half letters touch nobody else's";
}

TEST_F(TextLayoutTest, AGapTakesRoomLikeALetterAndIsNoSpace) {
    layout.LayOut("a<gap=300% x>b", style, {99, 1});
    EXPECT_FLOAT_EQ(layout.CharacterPlace(1).size.x, 3 * layout.LetterSize());
    // The gap is wider than the box and gets a line to itself. Unlike spaces at the end of a line,
    // it counts for the width.
    layout.LayOut("a <gap=300% x>", style, {2, 1});
    EXPECT_EQ(layout.LineCount(), 2);
    EXPECT_FLOAT_EQ(layout.Size().x, 3 * layout.LetterSize());
}

TEST_F(TextLayoutTest, AlignsTheTextInItsBox) {
    const glm::vec2 box(20, 10);
    // The line break is a character too, so the "i" has index 5.
    layout.LayOut("Door\ni", style, box);
    const glm::vec2 room = layout.Size();
    const glm::vec2 least = layout.CharacterPlace(0).size;
    EXPECT_GT(room.x, 2) << "four letters";
    EXPECT_FLOAT_EQ(room.y, 2 * least.y);
    for (int horizontal = 0; horizontal < 3; ++horizontal)
        for (int vertical = 0; vertical < 3; ++vertical) {
            // Relies on the order of the enumerators: left, middle, right and top, middle, bottom.
            style.horizontal = HorizontalAlignment(horizontal);
            style.vertical = VerticalAlignment(vertical);
            layout.LayOut("Door\ni", style, box);
            const Rect first = layout.CharacterPlace(0), last = layout.CharacterPlace(5);
            // The value is the share of the free room on the left: 0, a half or all of it.
            EXPECT_NEAR(first.min.x, (box.x - room.x) * float(horizontal) / 2, 1e-4);
            EXPECT_NEAR(last.min.x, (box.x - last.size.x) * float(horizontal) / 2, 1e-4) << "each line";
            // Here y grows upwards, so the last line is at the bottom: at the top alignment all
            // free room is below it, at the bottom alignment none.
            EXPECT_NEAR(last.min.y, (box.y - room.y) * (1 - float(vertical) / 2), 1e-4);
        }
}

TEST_F(TextLayoutTest, ABoxOfThePreferredSizeHoldsTheText) {
    const char* text = "The door <size=150%>is</size> locked, 鍵がかかっている。 And so on.";
    for (float spacing : {1.0f, 1.5f})
        for (float width : {3.0f, 7.5f, 50.0f}) {
            style.lineSpacing = spacing;
            style.overflow = TextOverflow::Run;
            const glm::vec2 room = layout.PreferredSize(text, style, width);
            EXPECT_LE(room.x, width + 0.01f);
            // Shrinking reveals a box that is even slightly too small, because the letters would
            // no longer have their full size.
            style.overflow = TextOverflow::Shrink;
            layout.LayOut(text, style, room);
            EXPECT_EQ(layout.LetterSize(), style.size);
            EXPECT_EQ(layout.Size(), room);
        }
    EXPECT_EQ(layout.PreferredSize("", style, 5), glm::vec2(0));
}

TEST_F(TextLayoutTest, CutsOrShrinksLongTexts) {
    const char* text = "The door is locked and nobody has the key";
    const glm::vec2 box(8, 3.1f);
    style.overflow = TextOverflow::Cut;
    layout.LayOut(text, style, box);
    EXPECT_EQ(layout.LineCount(), 2);
    EXPECT_LE(layout.Size().x, box.x);
    // The count includes the characters that were cut off.
    EXPECT_EQ(layout.CharacterCount(), 41) << "typewriters and callers count all";

    style.overflow = TextOverflow::Shrink;
    style.minSize = 0.1f;
    layout.LayOut(text, style, box);
    EXPECT_LE(layout.Size().x, box.x + 0.01f);
    EXPECT_LE(layout.Size().y, box.y + 0.01f);
    // Without this, tiny letters would pass as well.
    EXPECT_GT(layout.Size().y, 0.6f * box.y) << "no smaller than it must";
    const float fitting = layout.LetterSize();
    // The least size wins over the box: slightly above the size that fits, the letters stay at it.
    style.minSize = fitting + 0.1f;
    layout.LayOut(text, style, box);
    EXPECT_FLOAT_EQ(layout.LetterSize(), style.minSize);
}

TEST_F(TextLayoutTest, NumbersThatAreNoneDoNoHarm) {
    const float infinity = std::numeric_limits<float>::infinity();
    for (TextOverflow overflow : {TextOverflow::Run, TextOverflow::Cut, TextOverflow::Shrink})
        for (float odd : {0.0f, -1.0f, 1e30f, infinity, std::numeric_limits<float>::quiet_NaN()}) {
            style.overflow = overflow;
            layout.LayOut("The door\nis locked", style, {odd, odd});
            // First the box was odd; now the letter size is, and then both.
            style.size = style.minSize = odd;
            layout.LayOut("The door\nis locked", style, {3, 3});
            layout.LayOut("The door\nis locked", style, {-3, odd});
            // Set back for the next round, which begins with an odd box and normal letters.
            style.size = style.minSize = 1;
            // 8 letters and spaces, the line break and 9 more, whatever the numbers were.
            EXPECT_EQ(layout.CharacterCount(), 18);
        }
}

}  // namespace
}  // namespace engine
