#include "core/Engine.h"
#include "engine/FileTest.h"
#include "engine/drawing/Screen.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/UiTest.h"

namespace quib {
namespace {

class ScreenFittingTest : public FileTest {
protected:
    Canvas& LoadCanvas(const std::string& components, const std::string& children = "") {
        Write("menu.json",
              R"([{"name": "menu", "components": [)" + components + R"(], "children": [)" + children + "]}]");
        world.scenes.Load("menu.json");
        RunFrames(1);
        return *world.scenes.FindFirst<Canvas>();
    }
    Screen& screen = world.Part<Screen>();
};

TEST_F(ScreenFittingTest, UnitsAreLengthsOnTheScreen) {
    Canvas& canvas = LoadCanvas(R"({"class": "Canvas"}, {"class": "PhysicalSizeCanvasScaler"})");
    struct Case {
        int height;
        float dotsPerInch, scale;
    };
    for (const Case& one : {
             Case{2200, 400, 400 * 1.4375f / 72}, Case{600, 400, 400 * 1.0f / 72},  // a small one
             Case{4800, 400, 400 * 2.0f / 72},                                      // a tall one
             Case{720, 0, 96 * 1.6875f / 72},                                       // one that doesn't say
         }) {
        screen.SetPixels({1000, one.height});
        screen.SetDotsPerInch(one.dotsPerInch);
        EXPECT_FLOAT_EQ(canvas.ScaleFactor(), one.scale) << one.height;
    }
    EXPECT_EQ(canvas.referencePixelsPerUnit, 75);
}

TEST_F(ScreenFittingTest, ACanvasInTheWorldHasNoPhysicalSize) {
    Canvas& canvas =
        LoadCanvas(R"({"class": "Canvas", "mode": "World"}, {"class": "PhysicalSizeCanvasScaler"})");
    EXPECT_EQ(TakeErrors(), "menu: PhysicalSizeCanvasScaler cannot be used with a world space canvas.\n");
    EXPECT_EQ(canvas.ScaleFactor(), 1);
}

TEST_F(ScreenFittingTest, ASmallButtonCanBeHitBesideIt) {
    LoadCanvas(R"({"class": "Canvas"})",
               R"({"name": "close", "components": [{"class": "UiRect", "place": "Center", "size": [20, 10]},
                   {"class": "UiGraphic"}, {"class": "Button"}],
                   "children": [{"name": "area", "components": [
                       {"class": "ExpandHitArea", "expandParentHitArea": [40, 40]}]}]})");
    Heard clicks;
    world.scenes.FindFirst<Button>()->OnClick.Subscribe(&clicks, &Heard::Nothing);
    auto& events = world.Part<EventSystem>();
    for (glm::vec2 place :
         {glm::vec2(640 + 29, 360 - 24), glm::vec2(640 + 31, 360), glm::vec2(640, 360 + 26)}) {
        events.MovePointer(EventSystem::mouse, place);
        events.Press(EventSystem::mouse);
        events.Release(EventSystem::mouse);
    }
    EXPECT_EQ(clicks.count, 1);
}

}  // namespace
}  // namespace quib
