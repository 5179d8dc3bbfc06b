/*
 * Checks sizes in pixels, which use the given density only until the screen reports its own, and
 * the fitting of shapes.
 */
#include "core/ui/ScreenSizes.h"

#include "engine/EngineTest.h"
#include "engine/drawing/Screen.h"

namespace quib {
namespace {

class ScreenSizesTest : public EngineTest {};

TEST_F(ScreenSizesTest, KnowsTheSizeOfAFinger) {
    EXPECT_NEAR(MillimetersToPixels(10, 160), 62.99f, 0.01f) << "the screen says nothing";
    world.Part<Screen>().SetDotsPerInch(400);
    EXPECT_EQ(InchesToPixels(0.5f, 160), 200);
    EXPECT_NEAR(MillimetersToPixels(25.4f, 160), 400, 0.01f);
}

TEST_F(ScreenSizesTest, FitsAShapeIntoAContainer) {
    // The ratio is width by height. A square in 200 x 100 is 100 wide, with (200 - 100) / 2 = 50
    // left on either side.
    EXPECT_EQ(AspectFit({{0, 0}, {200, 100}}, 1), (Rect{{50, 0}, {100, 100}}));
    EXPECT_EQ(AspectFit({{10, 0}, {200, 100}}, 4), (Rect{{10, 25}, {200, 50}}));
    EXPECT_EQ(AspectFit({{1, 2}, {0, 100}}, 2), (Rect{{1, 2}, {0, 100}}));
}

}  // namespace
}  // namespace quib
