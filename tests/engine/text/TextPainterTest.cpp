/*
 * Turns laid-out text into quads in a draw list and checks them along with the glyphs kept in a
 * shared atlas texture. The fixture starts a new list for each draw, then the tests read back its
 * vertices, the glyphs just added or the atlas itself. The painter treats a place or scale that
 * changed since the last draw differently from one at rest, so the order of draws within a test
 * matters.
 */
#include "engine/text/TextPainter.h"

#include <cmath>
#include <glm/ext/matrix_transform.hpp>

#include "engine/text/TextTest.h"

namespace engine {
namespace {

class TextPainterTest : public TextTest {
protected:
    TextPainterTest() { style.size = 20; }

    /// How many letters and underlines are drawn, at this place and scale.
    int Draw(int maxCharacters = -1, glm::vec2 place = {0, 0}, float scale = 1) {
        list.Start({.halfSize = {640, 360}, .pixelsPerUnit = 1});
        glm::mat4 toWorld = glm::translate(glm::mat4(1), {place, 0});
        layout.Draw(list, glm::scale(toWorld, glm::vec3(scale)), Color(), maxCharacters);
        // A letter or an underline is one quad of four vertices, so 8 vertices count as 2.
        return int(list.Vertices().size() / 4);
    }
    /// How many glyphs have been added to the texture since the last call.
    int TakeNewGlyphs() { return int(atlas.Picture().TakeChanges().size()); }

    GlyphAtlas& atlas = world.Part<GlyphAtlas>();
    DrawList list;
};

TEST_F(TextPainterTest, ATypewriterShowsOneLetterAfterAnother) {
    layout.LayOut("<b>fi</b> office", style, {400, 40});
    std::vector<int> counts;
    for (int i = 0; i <= layout.CharacterCount(); ++i)
        counts.push_back(Draw(i));
    // The tags don't count, which leaves the nine characters of "fi office". The space draws
    // nothing, so 2 stands twice and the end is 8.
    EXPECT_EQ(counts, (std::vector<int>{0, 1, 2, 2, 3, 4, 5, 6, 7, 8}));
    EXPECT_EQ(Draw(), 8);

    layout.LayOut("a<u>bc\nd</u>", style, {400, 60});
    EXPECT_EQ(Draw(2), 3) << "a, b and the line under it";
    EXPECT_EQ(Draw(), 6) << "one line under each line";
}

TEST_F(TextPainterTest, TextAtRestLiesOnThePixelsOfTheScreen) {
    layout.LayOut("The door", style, {400, 40});
    Draw(-1, {10.3f, 7.7f});
    for (const DrawVertex& vertex : list.Vertices()) {
        EXPECT_NEAR(vertex.position.x, std::round(vertex.position.x), 1e-3);
        EXPECT_NEAR(vertex.position.y, std::round(vertex.position.y), 1e-3);
    }
    // The move from 10.3 to 10.6 ends the rest, so the offset is no longer rounded and the next
    // 0.2 arrives as 0.2.
    Draw(-1, {10.6f, 7.7f});
    const float first = list.Vertices()[0].position.x;
    Draw(-1, {10.8f, 7.7f});
    EXPECT_NEAR(list.Vertices()[0].position.x - first, 0.2f, 1e-3) << "on its way it goes smoothly";
}

TEST_F(TextPainterTest, AZoomDrawsFewGlyphsAnew) {
    layout.LayOut("door", style, {400, 40});
    Draw();
    TakeNewGlyphs();
    for (float scale = 1; scale < 2; scale += 0.01f)
        Draw(-1, {0, 0}, scale);
    EXPECT_LE(TakeNewGlyphs(), 2 * 3) << "d, o and r, twice";
    // The second draw at an unchanged scale counts as rest and makes glyphs for 1.9 itself; the
    // third finds them in the atlas.
    Draw(-1, {0, 0}, 1.9f);
    Draw(-1, {0, 0}, 1.9f);
    EXPECT_GE(TakeNewGlyphs(), 3) << "sharp again when it rests";
    Draw(-1, {0, 0}, 1.9f);
    EXPECT_EQ(TakeNewGlyphs(), 0);
}

TEST_F(TextPainterTest, TheAtlasForgetsOldSizesAndGrowsForThoseInUse) {
    const glm::ivec2 first = atlas.Picture().Size();
    for (style.size = 10; style.size < 250; style.size += 2) {
        layout.LayOut("The door is locked", style, {9000, 40});
        Draw();
        // Frames pass between two sizes, so the glyphs of the size before fall out of use and can
        // give up their room.
        RunFrames(2);
    }
    EXPECT_GT(atlas.Generation(), 1);
    EXPECT_EQ(atlas.Picture().Size(), first) << "one size at a time fits";

    std::string all;
    // These characters are needed in a single draw, so none can make room for another and the
    // picture has to grow.
    for (char32_t character = U'一'; character < U'一' + 3000; ++character)
        AppendCharacter(all, character);
    style.size = 60;
    layout.LayOut(all, style, {1200, 700});
    EXPECT_GT(Draw(), 2900);
    EXPECT_GT(atlas.Picture().Size().x, first.x);
    for (const DrawList::Batch& batch : list.Sort())
        EXPECT_EQ(batch.texture, &atlas.Picture()) << "all of it is there at once";
}

}  // namespace
}  // namespace engine
