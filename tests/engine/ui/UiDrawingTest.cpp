/*
 * Draws canvases and reads back single pixels to check order, sprites, fills, masks, fading,
 * cameras and the number of draws. Images are laid out in whole pixels, so each expected colour
 * follows from adding up the places of an object and its parents. Most tests build their objects
 * with Add, call DrawFrame and then compare colours through At. Where nothing is drawn, the pixel
 * is black.
 */
#include "engine/drawing/DrawingTest.h"
#include "engine/drawing/Stage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiMask.h"
#include "engine/ui/UiText.h"

namespace engine {
namespace {

/// A canvas on a screen of 400 x 200 pixels. Places count from the lower left corner.
class UiDrawingTest : public DrawingTest {
protected:
    // Uses the colour as the object's name, too. The place counts from the lower left corner of
    // the parent, or of the canvas if there is none, so the places of nested images add up.
    UiImage& Add(const std::string& color, const Rect& place, Object* parent = nullptr) {
        auto& image = Object::Create(color, parent ? parent : &canvas.Owner()).Add<UiImage>();
        image.SetColor(*Color::FromHex(color));
        image.Area().SetPlace(UiPlace::BottomLeft);
        image.Area().SetAnchoredPosition(place.min);
        image.Area().SetSizeDelta(place.size);
        return image;
    }

    // Writes an SVG file and loads it as an asset. The root text goes into the svg tag as
    // attributes, such as the viewBox or the border, and the shapes become its content.
    Ref<Sprite> MakeSprite(const std::string& name, const std::string& root, const std::string& shapes) {
        Write(name, "<svg xmlns=\"http://www.w3.org/2000/svg\" " + root + ">" + shapes + "</svg>");
        return Assets::Get<Sprite>(name);
    }

    std::string At(int x, int y) { return PixelAt({x, y}).Hex(); }

    Canvas& canvas = Make<Canvas>("canvas");
};

TEST_F(UiDrawingTest, LaterObjectsLieOnTop) {
    Place("#ffffff", {0, 0});
    Object& red = Add("#ff0000", {{100, 50}, {200, 100}}).Owner();
    // Covers (150, 50) to (250, 100) on the screen, as it counts from the red one's corner.
    Add("#00ff00", {{50, 0}, {100, 50}}, &red);
    Add("#0000ff", {{180, 80}, {100, 100}});
    DrawFrame();
    EXPECT_EQ(At(110, 60), "#ff0000");
    EXPECT_EQ(At(160, 60), "#00ff00");
    EXPECT_EQ(At(200, 90), "#0000ff") << "above the one before and all that lies on that";
    EXPECT_EQ(At(50, 20), "#000000");
}

TEST_F(UiDrawingTest, TheEdgesOfASpriteKeepTheirSize) {
    auto frame = MakeSprite("frame.svg", R"(viewBox="0 0 40 40" data-border="10")",
                            R"(<rect width="40" height="40" fill="#ff0000"/>
                               <rect x="10" y="10" width="20" height="20" fill="#00ff00"/>)");
    // The border stays 10 pixels wide, so the green begins at x = 110 and y = 60. If the whole
    // sprite were stretched to 200 x 100, the border would be 50 wide and 25 high, and the points
    // at 122, 278 and 132 would be red.
    Add("#ffffff", {{100, 50}, {200, 100}}).SetSprite(frame);
    DrawFrame();
    EXPECT_EQ(At(108, 100), "#ff0000");
    EXPECT_EQ(At(122, 100), "#00ff00");
    EXPECT_EQ(At(278, 100), "#00ff00");
    EXPECT_EQ(At(292, 100), "#ff0000");
    EXPECT_EQ(At(200, 142), "#ff0000");
    EXPECT_EQ(At(200, 132), "#00ff00");
}

TEST_F(UiDrawingTest, AnOldPictureStaysUntilTheNewOneIsDrawn) {
    const char* view = R"(viewBox="0 0 40 40")";
    auto normal = MakeSprite("normal.svg", view, R"(<rect width="40" height="40" fill="#ff0000"/>)");
    auto pressed = MakeSprite("pressed.svg", view, R"(<rect width="40" height="40" fill="#00ff00"/>)");
    UiImage& button = Add("#ffffff", {{100, 50}, {200, 100}});
    button.SetSprite(normal);
    DrawFrame();
    button.SetSprite(pressed);
    // Either picture will do in these frames, but not a gap between them. The new one has to be
    // there after the fourth.
    for (int frame = 0; frame < 4; ++frame) {
        RunFrames(1);
        EXPECT_NE(At(200, 100), "#000000") << "frame " << frame;
    }
    EXPECT_EQ(At(200, 100), "#00ff00");
}

TEST_F(UiDrawingTest, AnImageFillsUpFromItsSideOrAroundItsMiddle) {
    UiImage& bar = Add("#ff0000", {{0, 0}, {100, 20}});
    UiImage& clock = Add("#ff0000", {{200, 50}, {100, 100}});
    // 0.3 of 100 pixels from the right covers x = 70 to 100.
    bar.SetFill(FillFrom::Right, 0.3f);
    // 0.3 of a turn is 108 degrees, clockwise from the top around (250, 100). The point (280, 130)
    // is at 45 degrees and (295, 90) at about 103, both inside; (260, 55) is at about 167 and
    // (240, 130) at about 342.
    clock.SetFill(FillFrom::Clockwise, 0.3f);
    DrawFrame();
    EXPECT_EQ(At(72, 10), "#ff0000");
    EXPECT_EQ(At(68, 10), "#000000");
    EXPECT_EQ(At(280, 130), "#ff0000") << "the first quarter";
    EXPECT_EQ(At(295, 90), "#ff0000") << "a little more";
    EXPECT_EQ(At(260, 55), "#000000");
    EXPECT_EQ(At(240, 130), "#000000");
}

TEST_F(UiDrawingTest, AMaskCutsOffItsChildrenAtItsEdge) {
    // On the screen, the outer one covers (100, 50) to (300, 150), the inner one (250, 70) to
    // (450, 130) and the red one (150, 110) to (550, 210). Red may show only where all three
    // overlap: x from 250 to 300 and y from 110 to 130.
    Object& outer = Add("#0000ff", {{100, 50}, {200, 100}}).Owner();
    outer.Add<UiMask>();
    Object& inner = Add("#00ff00", {{150, 20}, {200, 60}}, &outer).Owner();
    inner.Add<UiMask>();
    Add("#ff0000", {{-100, 40}, {400, 100}}, &inner);
    DrawFrame();
    EXPECT_EQ(At(260, 80), "#00ff00");
    EXPECT_EQ(At(260, 120), "#ff0000");
    EXPECT_EQ(At(310, 120), "#000000") << "outside the outer one";
    EXPECT_EQ(At(240, 120), "#0000ff") << "outside the inner one";
}

TEST_F(UiDrawingTest, AGroupFadesAllItsChildren) {
    Object& menu = Add("#ff0000", {{0, 0}, {100, 100}}).Owner();
    menu.Add<CanvasGroup>().SetAlpha(0.5f);
    Object& part = Add("#0000ff", {{200, 0}, {100, 100}}, &menu).Owner();
    auto& group = part.Add<CanvasGroup>();
    group.SetAlpha(0.5f);
    DrawFrame();
    EXPECT_NEAR(PixelAt({50, 50}).r, 0.5f, 0.01f);
    // The alphas of nested groups multiply: 0.5 * 0.5 = 0.25. Over black, that is also the value
    // of the blue channel.
    EXPECT_NEAR(PixelAt({250, 50}).b, 0.25f, 0.01f);
    group.SetIgnoresParents(true);
    DrawFrame();
    EXPECT_NEAR(PixelAt({250, 50}).b, 0.5f, 0.01f);
}

TEST_F(UiDrawingTest, ACanvasOfACameraLiesAboveItsWorldAndInItsViewportOnly) {
    Place("#ff0000", {0, 0}, 100);
    // The left half of the screen, x = 0 to 200. The canvas has to fit into it, so its green image
    // ends there.
    camera.viewport = {{0, 0}, {0.5f, 1}};
    canvas.SetCamera(&camera);
    canvas.Owner().Add<UiImage>().SetColor({0, 1, 0, 1});
    DrawFrame();
    EXPECT_EQ(At(100, 100), "#00ff00");
    EXPECT_EQ(At(5, 195), "#00ff00");
    EXPECT_EQ(At(205, 100), "#000000");
}

TEST_F(UiDrawingTest, ManyButtonsNeedFewDraws) {
    auto picture = MakeSprite("button.svg", R"(viewBox="0 0 40 40")", R"(<rect width="40" height="40"/>)");
    for (int i = 0; i < 40; ++i) {
        // Ten columns and four rows with no overlap; the division drops the remainder on purpose.
        // Button 23 is at (3 * 40, 2 * 40) = (120, 80).
        UiImage& button = Add("#ffffff", {{i % 10 * 40, i / 10 * 40}, {40, 40}});
        button.SetSprite(picture);
        Object::Create("text", &button.Owner()).Add<UiText>().SetText("go");
    }
    DrawFrame();
    DrawList list;
    world.Part<Stage>().DrawScreen(list);
    // In the tree, pictures and texts take turns. They can still be drawn in two groups, as no
    // button's picture covers the text of an earlier one.
    EXPECT_EQ(list.Sort().size(), 2u) << "all pictures, then all texts";
    // Reaches over the first button and parts of its neighbours, so it has to be drawn after their
    // texts and can't join the other pictures.
    Add("#ffffff", {{0, 0}, {60, 60}}).SetSprite(picture);
    RunFrames(1);
    world.Part<Stage>().DrawScreen(list);
    EXPECT_EQ(list.Sort().size(), 3u) << "one picture lies on a text";
}

}  // namespace
}  // namespace engine
