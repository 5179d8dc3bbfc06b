/*
 * Tests conversions between screen and control coordinates, the fitting of rectangles by aspect,
 * and scrolling to an element. Controls are placed at known pixels of a 1280 by 720 screen, so the
 * expected values follow from plain subtraction and scaling.
 */
#include "spare/ui/ScreenAreas.h"

#include "core/ui/ScreenSizes.h"
#include "engine/drawing/Camera.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiTest.h"

namespace quib {
namespace {

class ScreenAreasTest : public UiTest {};

TEST_F(ScreenAreasTest, ControlsSeeTheScreenFromWhereTheyLie) {
    const Rect safe{{100, 0}, {1000, 720}};
    world.Part<Screen>().SetSafeArea(&safe);
    UiRect& sign = Place<UiGraphic>("sign", {200, 100}).Area();
    // The control's place is the origin: the safe area's corner {100, 0} minus {200, 100} gives
    // {-100, -100}.
    EXPECT_EQ(GetLocalSafeArea(sign), (Rect{{-100, -100}, {1000, 720}}));
    EXPECT_EQ(GetLocalScreenRect(sign), (Rect{{-200, -100}, {1280, 720}}));
    // A control outside a canvas yields zeros, and the two calls leave a single message.
    UiRect& lost = Object::Create("lost").Add<UiRect>();
    EXPECT_EQ(GetLocalSafeArea(lost), Rect());
    EXPECT_EQ(ScreenToLocal(lost, {1, 1}), glm::vec2(0));
    EXPECT_EQ(TakeErrors(), "Could not convert screen position to local.\n");

    auto& camera = Make<Camera>();
    camera.viewport = {{0.5f, 0}, {0.5f, 1}};
    // The camera's half starts at 640 and the safe area ends at 1100, which leaves 460.
    EXPECT_EQ(GetSafeArea(camera), (Rect{{640, 0}, {460, 720}}));
    // Rectangles that don't touch give a negative size, so callers can tell them from those that
    // meet.
    EXPECT_LT(Intersect({{0, 0}, {1, 1}}, {{5, 5}, {1, 1}}).size.x, 0);
    EXPECT_TRUE(IsVisible(camera, {0, 4.9f, 0}));
    EXPECT_FALSE(IsVisible(camera, {0, 4.9f, 0}, 0.1f));
}

TEST_F(ScreenAreasTest, PointersAreSeenFromAControl) {
    UiRect& sign = Place<UiGraphic>("sign", {200, 100}).Area();
    sign.Owner().transform.SetLocalScale({2, 2, 1});
    PointerEvent drag;
    drag.pressPlace = {200, 100};
    drag.place = {230, 80};
    drag.moved = {10, -4};
    EXPECT_EQ(GetLocalPressPosition(drag, sign), glm::vec2(0, 0));
    // The scale of 2 halves distances: (230 - 200) / 2 = 15 and (80 - 100) / 2 = -10.
    EXPECT_EQ(GetLocalPosition(drag, sign), glm::vec2(15, -10));
    EXPECT_EQ(GetLocalDelta(drag, sign), glm::vec2(5, -2));
    // With no height there is just one possible y, which must come out exactly.
    const Rect thin{{3, 4}, {2, 0}};
    for (int i = 0; i < 20; ++i) {
        const glm::vec2 place = RandomPosition(thin);
        EXPECT_TRUE(place.x >= 3 && place.x <= 5 && place.y == 4) << place.x << " " << place.y;
    }
}

TEST_F(ScreenAreasTest, ShapesFitIntoOthers) {
    // Ratio 1 narrows the width to 100 and ratio 4 lowers the height to 200 / 4 = 50; the result
    // stays centred.
    EXPECT_EQ(ConstrainToAspect({{0, 0}, {200, 100}}, 1), (Rect{{50, 0}, {100, 100}}));
    EXPECT_EQ(ConstrainToAspect({{0, 0}, {200, 100}}, 4), (Rect{{0, 25}, {200, 50}}));
    const Rect square{{0, 0}, {100, 100}};
    EXPECT_EQ(AspectFit(square, 2, 1, 1, false), (Rect{{0, 25}, {100, 50}}));
    EXPECT_EQ(AspectFit(square, 2, 1, 1, true), (Rect{{-50, 0}, {200, 100}}));
    // With 0.5 instead of 1 the larger shape is chosen although the flag is off: half of its width
    // of 200 stays inside the square.
    EXPECT_EQ(AspectFit(square, 2, 0.5f, 1, false), (Rect{{-50, 0}, {200, 100}}));
}

TEST_F(ScreenAreasTest, AListScrollsToWhatMatters) {
    auto& list = Place<ScrollView>("list", {200, 200}, {100, 100});
    UiRect& content = Place<UiGraphic>("content", {50, 50}, {100, 300}, &list.Owner()).Area();
    UiRect& middle = Place<UiGraphic>("middle", {50, 150}, {100, 20}, &content.Owner()).Area();
    UiRect& lowest = Place<UiGraphic>("lowest", {50, 10}, {100, 20}, &content.Owner()).Area();
    // Its centre lies 10 above the content's lower edge, nearer than half the view, so the
    // position stops at 0.
    ScrollToCenter(list, lowest);
    EXPECT_FLOAT_EQ(list.NormalizedPosition().y, 0);
    // The centre at 150 less half the view is 100, of 200 that can be scrolled: 0.5.
    ScrollToCenter(list, middle);
    EXPECT_FLOAT_EQ(list.NormalizedPosition().y, 0.5f);
}

}  // namespace
}  // namespace quib
