/*
 * Draws lines and trails into a real picture and reads single pixels back, at 100 pixels per unit.
 * The line tests set points directly and draw, while the trail test moves an object frame by frame
 * and lets the trail collect its own points.
 */
#include "engine/drawing/LineRenderer.h"

#include <cmath>

#include "engine/drawing/DrawingTest.h"
#include "engine/drawing/TrailRenderer.h"

namespace engine {
namespace {

class LineRendererTest : public DrawingTest {};

TEST_F(LineRendererTest, FollowsItsPointsWithWidthAndColour) {
    auto& line = Make<LineRenderer>();
    line.Owner().transform.SetLocalPosition({-1, 0, 0});
    line.points = {{0, 0, 0}, {1, 0, 0}, {1, 0, 0}, {2, 0, 0}};
    line.widthMultiplier = 0.4f;
    // Times 0.4, the line is 0.2 wide at x = -1 and 0.6 at x = 1. So its edge is about 0.1 from
    // the middle on the left, where 0.13 is outside, and 0.3 on the right, where 0.25 is inside.
    // The doubled point in the middle mustn't disturb this.
    line.widths = {0.5f, 1.5f};
    line.colors = {{1, 0, 0, 1}, {0, 0, 1, 1}};
    DrawFrame();
    EXPECT_NEAR(PixelAt({200, 100}).r, 0.5f, 0.02f);
    EXPECT_NEAR(PixelAt({200, 100}).b, 0.5f, 0.02f);
    EXPECT_EQ(ColorAt({-0.98f, 0.13f}), "#000000");
    EXPECT_NE(ColorAt({0.98f, 0.25f}), "#000000");
    EXPECT_EQ(ColorAt({1.25f, 0}), "#0000ff");  // a round end
    EXPECT_EQ(ColorAt({1.35f, 0}), "#000000");
}

/// Otherwise a slanted border has steps: each column shows a whole number of pixels.
TEST_F(LineRendererTest, CoversPartsOfPixels) {
    auto& line = Make<LineRenderer>();
    line.points = {{-1.5f, -0.7f, 0}, {1.5f, 0.7f, 0}};
    // A column cuts the slanted line at an angle and meets more of it than its width: 10.3 pixels
    // times 1.10 are about 11.4.
    const float slant = std::hypot(3.0f, 1.4f) / 3;
    for (float pixels : {10.3f, 2.4f}) {
        line.widthMultiplier = pixels / 100;
        DrawFrame();
        for (int x : {150, 151, 153, 250}) {
            float covered = 0;
            for (int y = 0; y < 200; ++y)
                covered += PixelAt({x, y}).r;
            EXPECT_NEAR(covered, pixels * slant, 0.12f) << pixels << " " << x;
        }
    }
}

TEST_F(LineRendererTest, SurvivesNonsense) {
    auto& line = Make<LineRenderer>();
    for (const std::vector<glm::vec3>& points : {std::vector<glm::vec3>{},
                                                 {{1, 1, 0}},
                                                 {{1, 1, 0}, {1, 1, 0}},
                                                 {{0, 0, 0}, {1, 0, 0}, {0, 0, 0}},
                                                 {{0, 0, 0}, {NAN, 0, 0}, {INFINITY, 0, 0}},
                                                 std::vector<glm::vec3>(100'000, {2, 2, 0})}) {
        line.points = points;
        RunFrames(1);
    }
}

TEST_F(LineRendererTest, ATrailStaysForAWhileAndGoes) {
    auto& trail = Make<TrailRenderer>();
    trail.seconds = 0.5f;
    trail.widthMultiplier = 0.4f;
    Transform& place = trail.Owner().transform;
    RunFrames(3);
    EXPECT_EQ(trail.Count(), 0);
    for (int i = 1; i <= 10; ++i) {
        place.SetLocalPosition({i * 0.1f, 0, 0});
        RunFrames(1);
    }
    EXPECT_GT(trail.Count(), 5);
    EXPECT_EQ(ColorAt({0.5f, 0.05f}), "#ffffff");
    EXPECT_EQ(ColorAt({-0.2f, 0}), "#000000");
    // The last point is now 0.48 seconds old and still counts, but the one at 0.3 is past the
    // limit of 0.5. Another 0.06 seconds remove the rest.
    RunSeconds(0.48);
    EXPECT_GT(trail.Count(), 0);
    EXPECT_EQ(ColorAt({0.3f, 0}), "#000000");
    RunSeconds(0.06);
    EXPECT_EQ(trail.Count(), 0);

    place.SetLocalPosition({-1, 0, 0});  // a jump
    // Clearing after the move keeps the stretch from 1 to -1 out of the trail. The step to -0.5
    // lays points again.
    trail.Clear();
    RunFrames(1);
    EXPECT_EQ(trail.Count(), 0);
    place.SetLocalPosition({-0.5f, 0, 0});
    RunFrames(1);
    EXPECT_GT(trail.Count(), 0);
    trail.Owner().SetActive(false);
    trail.Owner().SetActive(true);
    EXPECT_EQ(trail.Count(), 0);
}

}  // namespace
}  // namespace engine
