/*
 * Checks that text still shows when its font is damaged, lacks a letter or is no font. Mangle
 * breaks a good font in a random but repeatable way, and the layout must cope with whatever
 * Font::Read returns, even null.
 */
#include "engine/text/Font.h"

#include <glm/mat4x4.hpp>
#include <random>

#include "engine/FileTest.h"
#include "engine/text/TextTest.h"

namespace engine {
namespace {

class FontTest : public TextTest {
protected:
    /// Changes bytes where it hurts most: at the start of tables.
    static std::string Mangle(std::string font, std::mt19937& random) {
        // A number below count, which must not be 0.
        auto pick = [&](size_t count) { return size_t(random() % count); };
        // Font files store numbers with the highest byte first.
        auto read = [&](size_t place) {
            size_t number = 0;
            for (size_t i = 0; i < 4; ++i)
                number = number << 8 | uint8_t(font[place + i]);
            return number;
        };
        // The low byte of the table count, which is enough below 256 tables.
        const size_t tables = uint8_t(font[5]);
        const size_t changes = 1 + pick(8);
        for (size_t i = 0; i < changes; ++i) {
            // The list of tables begins at byte 12 with 16 bytes for each, and the offset of the
            // table is at byte 8 of its entry: for the third table at 12 + 32 + 8 = 52.
            const size_t start = read(12 + 16 * pick(tables) + 8);
            // Half of the changes hit the first 64 bytes of a table. The limit is needed because a
            // table near the end may be shorter than the distance picked.
            font[std::min(start + pick(pick(2) ? 64 : 4096), font.size() - 1)] = char(random());
        }
        if (pick(4) == 0) font.resize(pick(font.size()));
        return font;
    }
};

TEST_F(FontTest, MangledFontsAreReportedOrDrawSomething) {
    const std::string sound = *world.assets.ReadText("fonts/mplus-1.otf");
    DrawList list;
    list.Start({});
    int brokenCount = 0;
    for (unsigned seed = 0; seed < 60; ++seed) {
        SCOPED_TRACE(seed);
        // The same seed does the same damage in each run, so a failure can be repeated.
        std::mt19937 random(seed);
        std::unique_ptr<Font> font = Font::Read("odd.otf", Mangle(sound, random));
        // Null if the font was rejected; the text must have a height even then.
        style.font = font.get();
        style.size = 0.3f;
        style.outline = seed % 2 ? 0.1f : 0;
        layout.LayOut("The <b>door</b> is 1/2 locked: 鍵がない", style, {3, 3});
        layout.Draw(list, glm::mat4(1), Color());
        EXPECT_GT(layout.Size().y, 0);
        brokenCount += !font;
    }
    const std::string errors = TakeErrors();
    // A rejected font must leave an error, and an accepted one none.
    EXPECT_EQ(errors.empty(), brokenCount == 0);
    EXPECT_TRUE(errors.empty() || errors.starts_with("odd.otf: ")) << errors;
}

TEST_F(FontTest, MissingLettersComeFromOtherFonts) {
    Font& own = *Assets::Get<Font>("fonts/mplus-1.otf");
    EXPECT_TRUE(own.Has(U'Q') && own.Has(U'鍵'));
    EXPECT_NE(own.Bold(), nullptr);
    // If the font had this letter, the rest would prove nothing about other fonts.
    ASSERT_FALSE(own.Has(U'\U00010900')) << "Phoenician";
    layout.LayOut("\U00010900\U00010900", style, {9, 9});
    EXPECT_GT(layout.Size().x, 0.5f) << "a letter of the system's fonts, or a box";
}

using MissingFontTest = FileTest;

TEST_F(MissingFontTest, TextShowsWithoutTheFontItAskedFor) {
    Write("letter.ttf", "this is no font");
    TextStyle style;
    style.font = Assets::Get<Font>("letter.ttf");
    EXPECT_EQ(TakeErrors(), "letter.ttf: this is no font, or a broken one\n");
    TextLayout layout;
    layout.LayOut("Door", style, {9, 9});
    EXPECT_GT(layout.Size().x, 1);
}

}  // namespace
}  // namespace engine
