#include "battle/grid/lighting/RimLight.h"

#include "engine/drawing/DrawingTest.h"

namespace quib {
namespace {

/// A blue figure with a slanted upper side. A narrow gap leads into it from below, and it has a small and a
/// large hole. Its edge is red, and 10 pixels wide.
class RimLightTest : public DrawingTest {
protected:
    RimLightTest() {
        Write("figure.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 120 120" fill="#00f">
            <path fill-rule="evenodd" d="M10 30 L110 10 V110 H63 V70 H57 V110 H10Z M80 60 h7 v7 h-7Z M28 62 h20 v20 h-20Z"/></svg>)");
        auto& figure = Make<SpriteRenderer>();
        figure.sprite = Assets::Get<Sprite>("figure.svg");
        RimLight::ShowAlways(figure, {1, 0, 0, 1});
        RunFrames(4);
    }

    /// Counted from the upper left corner of the drawing.
    Color At(int x, int y) { return PixelAt({200 - 60 + x, 100 + 60 - y}); }
};

TEST_F(RimLightTest, RunsThroughNarrowGapsInsteadOfAroundThem) {
    EXPECT_GT(At(30, 105).r, 0.95f) << "the edge";
    EXPECT_GT(At(60, 105).r, 0.95f) << "it crosses the gap";
    EXPECT_LT(At(60, 85).r, 0.05f);
    EXPECT_LT(At(52, 85).r, 0.05f) << "beside the gap";
    EXPECT_LT(At(77, 63).r, 0.05f) << "beside the small hole";
    EXPECT_LT(At(38, 58).r, 0.05f) << "above the large hole";
}

/// With steps, its width would change by whole pixels.
TEST_F(RimLightTest, HasSmoothBorders) {
    const auto widthAt = [&](int x) {
        float width = 0;
        for (int y = 0; y < 50; ++y)
            width += At(x, y).r;
        return width;
    };
    for (int x = 30; x < 70; ++x)
        EXPECT_NEAR(widthAt(x), widthAt(x + 1), 0.35f) << x;
}

}  // namespace
}  // namespace quib
