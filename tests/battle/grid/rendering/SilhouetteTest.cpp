/*
 * Renders overlapping squares and reads pixels to see when a hidden figure shines through what
 * covers it. Sorting order decides what is in front, and the weight of a silhouette decides
 * between figures. The green channel tells how strongly the red square's silhouette shows, as
 * neither red nor blue adds to it. The last test uses a real grid instead, where the object in
 * front becomes transparent.
 */
#include "battle/grid/rendering/Silhouette.h"

#include "battle/grid/TestBattle.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "engine/drawing/DrawingTest.h"
#include "engine/drawing/SortingGroup.h"

namespace quib {
namespace {

/// A red square stands behind the right half of the others. Its silhouette shines through in green.
class SilhouetteTest : public DrawingTest {
protected:
    SilhouetteTest() {
        // Assets are read from the test's own folder, so the shaders have to be copied there
        // before the first frame needs them.
        std::filesystem::create_directories(Folder() + "/shaders");
        for (const char* name : {"airy", "silhouette", "silhouette-shape", "silhouette-watched"})
            std::filesystem::copy("content/shaders/" + std::string(name) + ".glsl",
                                  Folder() + "/shaders/" + name + ".glsl");
        // The red area leaves a margin of 10 of the 120 units on each side, so the shape's edge
        // lies within the picture and a rim can be drawn around it.
        Write("framed.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 120 120">
            <rect x="10" y="10" width="100" height="100" fill="#f00"/></svg>)");
        square.sprite = Assets::Get<Sprite>("framed.svg");
        Shine(square, {0, 1, 0, 1}, 1);
    }

    // Gives a picture a silhouette and returns its sorting group, so that a test can move the
    // whole figure to the front or back.
    static SortingGroup& Shine(SpriteRenderer& picture, const Color& color, float weight) {
        picture.Owner().Add<Silhouette>([&](Silhouette& added) {
            added.color = color;
            added.weight = weight;
        });
        return picture.Owner().Add<SortingGroup>();
    }

    SpriteRenderer& square = Place("#ff0000", {0, 0});

    float GreenAt(glm::vec2 place) { return PixelAt(glm::ivec2(camera.WorldToScreen({place, 0}))).g; }
};

TEST_F(SilhouetteTest, ShinesOnlyThroughElementsInFront) {
    // The blue square covers x from 0 to 1 and thus the right half of the red one. The dark one on
    // the left lies behind and must leave the red untouched.
    Place("#0000ff", {0.5f, 0}, 10);
    Place("#000080", {-0.5f, 0}, -10);
    DrawFrame();
    EXPECT_EQ(ColorAt({-0.25f, 0}), "#ff0000");
    EXPECT_EQ(ColorAt({0.75f, 0}), "#0000ff") << "beyond its edge";
    // The inside of the silhouette is blended at 0.6, while its rim near x = 0.5 is almost pure
    // green.
    EXPECT_NEAR(GreenAt({0.25f, 0}), 0.6f, 0.02f);
    EXPECT_GT(GreenAt({0.48f, 0}), 0.95f) << "its rim";
    EXPECT_EQ(PixelAt({100, 100}).a, 1) << "otherwise the window would be transparent";
}

TEST_F(SilhouetteTest, IsAsFaintAsThePicture) {
    Place("#0000ff", {0.5f, 0}, 10);
    // The rim falls from above 0.95 to below 0.25, so the opacity of the picture carries over to
    // its silhouette.
    square.opacity = 0.2f;
    DrawFrame();
    EXPECT_LT(GreenAt({0.48f, 0}), 0.25f) << "its rim";
}

TEST_F(SilhouetteTest, NothingInItsCellHidesIt) {
    // An order of 2 is in front as well, but too little to count as another cell. With 10 the
    // silhouette would show.
    Place("#0000ff", {0.5f, 0}, 2);
    DrawFrame();
    EXPECT_EQ(ColorAt({0.25f, 0}), "#0000ff");
}

TEST_F(SilhouetteTest, BlowsHideNobody) {
    Material airy;
    airy.shader = "airy";
    auto& blow = Place("#0000ff", {0.5f, 0}).Owner().Add<SortingGroup>();
    // The order alone would make the blow hide the square, as in the tests above. Its material is
    // what exempts it.
    blow.sortingOrder = 10;
    blow.material = &airy;
    DrawFrame();
    EXPECT_EQ(ColorAt({0.25f, 0}), "#0000ff");
}

TEST_F(SilhouetteTest, ShinesThroughFiguresOfLowerWeight) {
    // The monster has a silhouette too, but half the weight. The square shines through it more
    // faintly than through a wall: 0.1 instead of 0.6 inside and 0.5 at the rim.
    SortingGroup& monster = Shine(Place("#0000ff", {0.5f, 0}), {1, 1, 1, 1}, 0.5f);
    monster.sortingOrder = 10;
    DrawFrame();
    EXPECT_NEAR(GreenAt({0.25f, 0}), 0.1f, 0.02f);
    EXPECT_NEAR(GreenAt({0.48f, 0}), 0.5f, 0.02f) << "its rim";
    EXPECT_EQ(ColorAt({0.75f, 0}), "#0000ff") << "it isn't hidden itself";
    // Now the monster is the hidden one. Its lower weight gives it no right to shine through the
    // square.
    monster.sortingOrder = -10;
    DrawFrame();
    EXPECT_EQ(ColorAt({0.25f, 0}), "#ff0000");
}

TEST_F(SilhouetteTest, TwoBehindOneWallDontShineThroughEachOther) {
    // Both have the same weight and stand behind the blue wall. The rear one's silhouette is
    // magenta, so any red in the pixel would betray it.
    Shine(Place("#ffff00", {0, 0}, -10), {1, 0, 1, 1}, 1).sortingOrder = -10;
    Place("#0000ff", {0.5f, 0}, 10);
    DrawFrame();
    EXPECT_NEAR(GreenAt({0.25f, 0}), 0.6f, 0.02f);
    EXPECT_EQ(PixelAt(glm::ivec2(camera.WorldToScreen({0.25f, 0, 0}))).r, 0) << "the one at the back";
}

/// A red figure stands behind a blue object.
TEST_F(SilhouetteTest, ThingsBecomeSeeThroughAboveTheirFeet) {
    Resize({800, 800});
    auto& battle = Make<TestBattle>("Battle");
    Object& field = Object::Create("Field");
    auto& blueprint =
        field.Add<GridBlueprint>([](GridBlueprint& added) { added.field = {"...", "...", "..."}; });
    auto& grid = field.Add<Grid>([&](Grid& added) { added.blueprint = &blueprint; });
    battle.grid = &grid;
    // Puts a picture into the field and registers it as an element of its cell. At three times the
    // size it reaches 1.5 units from the cell's point, enough to overlap the neighbours.
    auto place = [&](glm::ivec2 cell, const std::string& color, int order) -> CellElement& {
        SpriteRenderer& picture = Place(color, {0, 0}, order);
        picture.Owner().SetParent(&field);
        picture.Owner().transform.SetLocalPosition(grid.LocalPointForCell(cell));
        picture.Owner().transform.SetLocalScale({3, 3, 1});
        auto& element = picture.Owner().Add<CellElement>();
        grid.CellAt(cell).AddElement(element);
        return element;
    };
    CellElement& figure = place({1, 1}, "#ff0000", 0);
    figure.Owner().Add<Silhouette>();
    place({2, 1}, "#0000ff", 10);
    const glm::vec2 thing(grid.WorldPointForCell(grid.CellAt({2, 1})));
    RunFrames(60);
    // Both points lie within the blue object, 1.4 units above and below its cell's point. Above,
    // the red figure behind must show, while below the object stays blue.
    const Color above = PixelAt(glm::ivec2(camera.WorldToScreen({thing + glm::vec2(0, 1.4f), 0})));
    EXPECT_GT(above.r, 0.5f);
    EXPECT_LT(above.g, 0.1f) << "no flat shape, but himself";
    EXPECT_GT(PixelAt(glm::ivec2(camera.WorldToScreen({thing - glm::vec2(0, 1.4f), 0}))).b, 0.9f);
    // The figure's picture remains where it was, but it no longer belongs to a cell. That is
    // enough to make the object opaque again.
    figure.MainCell()->RemoveElement(figure);
    RunFrames(60);
    EXPECT_EQ(ColorAt(thing + glm::vec2(0, 1.4f)), "#0000ff");
}

}  // namespace
}  // namespace quib
