/*
 * Checks how large a canvas is, where it lies and what is hit on it, for canvases that cover the
 * screen, fill a camera's view or stand in the world. The tests change the screen, the scaler or
 * the camera and then read the canvas's rectangle, in some cases without a frame in between, so
 * those values must be up to date when asked for. Bounds are in the space the canvas lies in,
 * while LocalRect is in the canvas's own units.
 */
#include "engine/FileTest.h"
#include "engine/drawing/Camera.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/UiTest.h"

namespace engine {
namespace {

class CanvasTest : public UiTest {
protected:
    CanvasScaler& AddScaler(CanvasScale scale, float match = 0.5f) {
        return canvas.Owner().Add<CanvasScaler>([&](CanvasScaler& scaler) {
            scaler.SetScale(scale);
            scaler.SetMatch(match);
        });
    }
    glm::vec2 Size() { return canvas.Area().LocalRect().size; }

    Screen& screen = world.Part<Screen>();
};

TEST_F(CanvasTest, CoversScreensOfAnySize) {
    for (glm::ivec2 pixels : {glm::ivec2(1280, 720), glm::ivec2(720, 1600), glm::ivec2(0, 0)}) {
        screen.SetPixels(pixels);
        RunFrames(1);
        // The expected size is read back from the screen, so the check holds whatever the screen
        // makes of 0 by 0.
        EXPECT_EQ(canvas.Area().Bounds(), (Rect{{0, 0}, screen.Pixels()}));
    }
}

TEST_F(CanvasTest, ObjectsWithoutARectangleFillTheirParent) {
    Object& bare = Object::Create("bare", &canvas.Owner());
    auto& graphic = bare.Add<UiGraphic>();
    bare.Add<UiGraphic>();
    RunFrames(1);
    EXPECT_EQ(graphic.Area().Bounds(), canvas.Area().Bounds());
    EXPECT_EQ(world.Part<Canvases>().HitAt({5, 5}, false).object, &bare);
}

TEST_F(CanvasTest, AScalerKeepsTheCanvasAboutAsLargeAsItsReference) {
    struct Case {
        glm::ivec2 pixels;
        float match;
        glm::vec2 expected;
    };
    // The factor blends the ratios of width and height to 1280 x 720. For 2560 x 720 these are 2
    // and 1: match 0 takes the 2 and gives 1280 x 360, match 1 takes the 1. In the last case 0.5
    // and 2 cancel out to 1, which a plain average, 1.25, would not.
    const Case cases[] = {
        {{2560, 1440}, 0.5f, {1280, 720}},
        {{2560, 720}, 0, {1280, 360}},
        {{2560, 720}, 1, {2560, 720}},
        {{640, 1440}, 0.5f, {640, 1440}},  // half as wide and twice as high as the reference
    };
    CanvasScaler& scaler = AddScaler(CanvasScale::Match);
    for (const Case& one : cases) {
        scaler.SetMatch(one.match);
        screen.SetPixels(one.pixels);
        EXPECT_NEAR(Size().x, one.expected.x, 0.1f) << one.pixels.x << " at " << one.match;
        EXPECT_NEAR(Size().y, one.expected.y, 0.1f);
    }
    // Fit takes the smaller ratio, here 640 / 1280 = 0.5, so the canvas is 640 / 0.5 by 1440 /
    // 0.5.
    scaler.SetScale(CanvasScale::Fit);
    screen.SetPixels({640, 1440});
    EXPECT_EQ(Size(), glm::vec2(1280, 2880))
        << "what was laid out for 1280 x 720 has room on a narrow screen";
    screen.SetPixels({0, 0});
    RunFrames(1);
    screen.SetPixels({1280, 720});
    EXPECT_EQ(Size(), glm::vec2(1280, 720)) << "a folded window must leave no trace";
}

TEST_F(CanvasTest, APhysicalScaleMeasuresThePointsOfTheScreen) {
    screen.SetDotsPerInch(144);
    AddScaler(CanvasScale::Physical);
    // A point is 1/72 inch, so 144 dots per inch make 2 pixels per point. A density of 0 counts as
    // 96.
    EXPECT_FLOAT_EQ(canvas.ScaleFactor(), 2);
    screen.SetDotsPerInch(0);
    EXPECT_FLOAT_EQ(canvas.ScaleFactor(), 96 / 72.0f) << "where the screen doesn't know";
}

TEST_F(CanvasTest, ACanvasOfACameraFillsItsView) {
    auto& camera = Make<Camera>("camera");
    camera.size = 10;
    camera.viewport = {{0, 0}, {0.5f, 1}};
    camera.Owner().transform.SetLocalPosition({100, 50, 0});
    auto& shown = Object::Create("shown").Add<Canvas>([&](Canvas& added) { added.SetCamera(&camera); });
    EXPECT_EQ(shown.Area().LocalRect().size, glm::vec2(640, 720));
    // The camera's size is half the height of its view: around y = 50 it reaches from 40 to 60.
    EXPECT_NEAR(shown.Area().Bounds().min.y, 40, 0.001f);
    EXPECT_NEAR(shown.Area().Bounds().size.y, 20, 0.001f);

    camera.Owner().transform.SetLocalPosition({0, 0, 0});
    RunFrames(1);
    EXPECT_NEAR(shown.Area().Bounds().min.y, -10, 0.001f);
    // The viewport is the left half of the screen, so its middle is at pixel (320, 360) and shows
    // the camera's own position.
    EXPECT_NEAR(shown.FromScreen({320, 360}).x, 0, 0.001f);
}

class WorldCanvasTest : public FileTest {};

TEST_F(WorldCanvasTest, ACanvasInTheWorldStandsWhereItsObjectDoes) {
    auto& camera = Make<Camera>("camera");
    camera.size = 3.6f;  // 100 pixels per unit
    Write("sign.json", R"({"name": "Sign", "position": [2, 1], "scale": 0.0078125,
        "components": [{"class": "Canvas", "mode": "World"}, {"class": "UiRect", "size": [256, 128]}],
        "children": [{"name": "Text", "components": [{"class": "UiImage"}]}]})");
    world.scenes.Load("sign.json");
    RunFrames(1);
    Object& text = *world.scenes.Find("sign.json")->Roots()[0]->Find("Text");
    // The scale is 1/128, so 256 x 128 units become 2 x 1 around (2, 1). The text has no rectangle
    // in the file and fills its parent.
    EXPECT_EQ(text.Get<UiRect>()->Bounds(), (Rect{{1, 0.5f}, {2, 1}}));
    auto& canvases = world.Part<Canvases>();
    // At 100 pixels per unit this is (1.1, 0.6) in the world, just inside the lower left corner.
    // Once the camera stands at x = 2, the same pixel is x = 3.1, past the right edge at 3.
    EXPECT_EQ(canvases.HitAt({640 + 110, 360 + 60}, false).object, &text);
    camera.Owner().transform.SetLocalPosition({2, 0, 0});
    EXPECT_EQ(canvases.HitAt({640 + 110, 360 + 60}, false).object, nullptr);
}

}  // namespace
}  // namespace engine
