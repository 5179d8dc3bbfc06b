/*
 * Tests components that adapt a menu to the screen: physical scaling, a replaced safe area, saved
 * rectangles, a start position for lists, removal of markup and enlarged hit areas. Most of the
 * menus are written as a scene file and loaded, so the components are also created from their
 * data. The tests then change the screen, the text or the pointer and read the result back.
 */
#include "core/Engine.h"
#include "engine/FileTest.h"
#include "engine/TestListener.h"
#include "engine/drawing/Screen.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiTest.h"
#include "engine/ui/UiText.h"
#include "spare/ui/RectTransformData.h"
#include "spare/ui/SafeAreaOverride.h"

namespace quib {
namespace {

class ScreenFittingTest : public FileTest {
protected:
    // Wraps the given component and child texts into a scene with a single object, and runs a
    // frame so that its components have had a turn before the canvas is used.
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
    // The scale is density * factor / 72, and the factor depends on the height in inches. 2200 /
    // 400 = 5.5 gives 1.4375 and 720 / 96 = 7.5 gives 1.6875, a gain of 0.125 per inch. The small
    // screen of 1.5 inches gets 1, the tall one of 12 gets 2. A density of 0 counts as 96.
    for (const Case& one : {
             Case{2200, 400, 400 * 1.4375f / 72}, Case{600, 400, 400 * 1.0f / 72},  // small
             Case{4800, 400, 400 * 2.0f / 72},                                      // tall
             Case{720, 0, 96 * 1.6875f / 72},                                       // of unknown density
         }) {
        screen.SetPixels({1000, one.height});
        screen.SetDotsPerInch(one.dotsPerInch);
        // No frame runs in between, so the scaler has to react to the change of the screen itself.
        EXPECT_FLOAT_EQ(canvas.ScaleFactor(), one.scale) << one.height;
    }
    EXPECT_EQ(canvas.referencePixelsPerUnit, 75);
}

TEST_F(ScreenFittingTest, ACanvasInTheWorldHasNoPhysicalSize) {
    Canvas& canvas =
        LoadCanvas(R"({"class": "Canvas", "mode": "World"}, {"class": "PhysicalSizeCanvasScaler"})");
    EXPECT_EQ(TakeErrors(), "menu: PhysicalSizeCanvasScaler cannot be used with a world space canvas.\n");
    // The scaler reports its error and leaves the scale alone.
    EXPECT_EQ(canvas.ScaleFactor(), 1);
}

TEST_F(ScreenFittingTest, AnotherSafeAreaStaysWhenTheScreenTurns) {
    auto& other = Object::Create("notch").Add<SafeAreaOverride>();
    EXPECT_EQ(screen.SafeArea(), (Rect{{0, 0}, {1280, 720}}));
    int changes = 0;
    const TestListener listener(SafeAreaOverride::OnSafeAreaOverrideChanged(), [&] { ++changes; });
    other.SetArea({{0, 0}, {1, 0.5f}});
    // Setting the same area again must not raise the event a second time.
    other.SetArea({{0, 0}, {1, 0.5f}});
    EXPECT_EQ(changes, 1);
    // The area is given in shares of the screen: half of 720 is 360, and after the turn half of
    // 1280 is 640.
    EXPECT_EQ(screen.SafeArea(), (Rect{{0, 0}, {1280, 360}}));
    screen.SetPixels({720, 1280});
    EXPECT_EQ(screen.SafeArea(), (Rect{{0, 0}, {720, 640}}));
    other.SetEnabled(false);
    EXPECT_EQ(screen.SafeArea(), (Rect{{0, 0}, {720, 1280}}));
}

TEST_F(ScreenFittingTest, ARectangleFindsBack) {
    LoadCanvas(
        R"({"class": "Canvas"})",
        R"({"name": "card", "components": [{"class": "UiRect", "place": "TopLeft", "position": [30, -40],
                   "size": [20, 10]}]})");
    UiRect& card = *world.scenes.FindFirst<Canvas>()->Owner().Children()[0]->Get<UiRect>();
    const RectTransformData home = Copy(card);
    const Rect where = card.Bounds();
    // Changes the anchoring, the size and the scale together, so that restoring just some of them
    // would be noticed. The check inside makes sure that the card really has moved away.
    auto move = [&] {
        card.SetPlace(UiPlace::Fill);
        card.SetSizeDelta({-50, -60});
        card.Owner().transform.SetLocalScale(glm::vec3(2));
        EXPECT_GT(card.Bounds().size.x, 500);
    };
    move();
    Apply(card, home);
    EXPECT_EQ(card.Bounds(), where);
    move();
    AnimateTo(card, home).Over(0.2f);
    // Runs past the animation's 0.2 seconds, after which the rectangle must match exactly, not
    // just nearly.
    RunSeconds(0.3);
    EXPECT_EQ(card.Bounds(), where);
}

TEST_F(ScreenFittingTest, AListBeginsWhereItShallAndTextsLoseTheirMarkup) {
    LoadCanvas(R"({"class": "Canvas"})",
               R"({"name": "view", "components": [{"class": "UiRect", "place": "Center", "size": [100, 100]},
                   {"class": "ScrollView"}, {"class": "UIStartScrollPosition", "verticalPosition": 0.25}],
                   "children": [{"name": "content", "components": [
                       {"class": "UiRect", "place": "Top", "size": [100, 300]},
                       {"class": "UiText", "text": "<b>Loud</b> and <u>low"}, {"class": "RemoveRichTextTags"}]}]})");
    RunFrames(2);
    EXPECT_NEAR(world.scenes.FindFirst<ScrollView>()->NormalizedPosition().y, 0.25f, 0.001f);
    auto& text = *world.scenes.FindFirst<UiText>();
    // The tag that is left open is removed as well.
    EXPECT_EQ(text.Text(), "Loud and low");
    // Text that is set later is also stripped, within the two frames that follow.
    text.SetText("so <i>it</i> stays");
    RunFrames(2);
    EXPECT_EQ(text.Text(), "so it stays");
}

TEST_F(ScreenFittingTest, ASmallButtonCanBeHitBesideIt) {
    LoadCanvas(R"({"class": "Canvas"})",
               R"({"name": "close", "components": [{"class": "UiRect", "place": "Center", "size": [20, 10]},
                   {"class": "UiGraphic"}, {"class": "Button"}],
                   "children": [{"name": "area", "components": [
                       {"class": "ExpandHitArea", "expandParentHitArea": [40, 40]}]}]})");
    EventCounter clicks;
    world.scenes.FindFirst<Button>()->OnClick.Subscribe(&clicks, &EventCounter::Nothing);
    auto& events = world.Part<EventSystem>();
    // The 40 is added to the whole width and height, 20 on a side. The button of 20 by 10 then
    // reaches 30 sideways and 25 up and down, so the first place hits and the other two miss by
    // one unit.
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
