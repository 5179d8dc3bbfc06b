/*
 * Checks where interface elements are on the screen, how far a distance scrolls a list, and how a
 * frame follows the screen's safe area. Rectangles are compared in screen pixels, whatever the
 * scale of the canvas. The safe area tests change the screen and then run frames, because the
 * frame adapts while these run.
 */
#include "core/ui/SafeAreaRect.h"
#include "core/ui/UiPlaces.h"
#include "engine/TestListener.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiTest.h"

namespace quib {
namespace {

class UiPlacesTest : public UiTest {};

TEST_F(UiPlacesTest, KnowsWhereThingsAreOnTheScreen) {
    UiRect& label = Place<UiGraphic>("label", {200, 100}, {100, 50}).Area();
    // Elements are placed by their center: 200 - 100 / 2 = 150 and 100 - 50 / 2 = 75.
    EXPECT_EQ(GetScreenRect(label), (Rect{{150, 75}, {100, 50}}));

    // In the world, at 72 pixels a unit.
    UiRect& sign = Object::Create("sign").Add<UiRect>();
    sign.SetSizeDelta({2, 1});
    // Without a canvas or a camera there is no way to the screen, so the result is empty and an
    // error names the object.
    EXPECT_EQ(GetScreenRect(sign), Rect());
    EXPECT_NE(TakeErrors().find("not part of a Canvas: sign"), std::string::npos);
    const Rect seen = GetScreenRect(sign, &Make<Camera>());
    // The camera looks at the middle of 1280 x 720 pixels. Two units are 144 pixels, half of them
    // left of 640.
    EXPECT_NEAR(seen.min.x, 640 - 72, 0.01f);
    EXPECT_NEAR(seen.size.x, 144, 0.01f);
    EXPECT_NEAR(seen.Center().y, 360, 0.01f);
}

TEST_F(UiPlacesTest, DistancesBecomePartsOfTheWayToScroll) {
    auto& list = Place<ScrollView>("list", {200, 200}, {100, 100});
    UiRect& content = Place<UiGraphic>("content", {50, 50}, {100, 300}, &list.Owner()).Area();
    // The content is 300 high in a view of 100, which leaves 200 to scroll, and 50 of these are a
    // quarter.
    EXPECT_FLOAT_EQ(NormalizeScrollDistance(list, 1, 50), 0.25f);
    content.SetSizeDelta({100, 100});
    EXPECT_EQ(NormalizeScrollDistance(list, 1, 50), 0) << "there is nothing to scroll";
    EXPECT_THROW(NormalizeScrollDistance(list, 2, 50), std::out_of_range);
}

class SafeAreaTest : public UiTest {
protected:
    Object& frame = Object::Create("frame", &canvas.Owner());
    // The menu is made from the frame, so it has to be declared after it.
    UiRect& menu = Object::Create("menu", &frame).Add<UiRect>();
    Screen& screen = world.Part<Screen>();
};

TEST_F(SafeAreaTest, KeepsTheChildClearOfTheNotch) {
    const Rect besideNotch{{100, 0}, {1180, 700}};
    screen.SetSafeArea(&besideNotch);
    auto& area = frame.Add<SafeAreaRect>();
    EXPECT_EQ(menu.Bounds(), besideNotch);
    int changes = 0;
    // Listens only after the first fit, so just the later changes count.
    const TestListener listener(area.Changed, [&] { ++changes; });

    // The device turned upright, with finer pixels.
    const Rect belowNotch{{0, 0}, {1440, 2400}};
    canvas.SetScaleFactor(2);
    screen.SetPixels({1440, 2560});
    screen.SetSafeArea(&belowNotch);
    RunFrames(2);
    EXPECT_EQ(menu.Bounds(), belowNotch);
    // Scale, pixels and safe area all changed, but listeners are told only once.
    EXPECT_EQ(changes, 1);
    screen.SetSafeArea(nullptr);
    RunFrames(1);
    EXPECT_EQ(menu.Bounds(), (Rect{{0, 0}, {1440, 2560}}));
}

TEST_F(SafeAreaTest, PanelsInsideTheSafeAreaKeepTheirSize) {
    const Rect besideNotch{{100, 0}, {1180, 720}};
    screen.SetSafeArea(&besideNotch);
    auto& area = *frame.Get<UiRect>();
    area.SetPlace(UiPlace::BottomRight);
    area.SetSizeDelta({300, 200});
    frame.Add<SafeAreaRect>();
    // The panel already has a size of its own and lies within the safe area, so the new component
    // must not stretch it.
    EXPECT_EQ(menu.Bounds(), area.Bounds());
}

}  // namespace
}  // namespace quib
