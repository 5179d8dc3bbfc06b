/*
 * Checks how a camera converts between the world, its viewport and the screen's pixels, and which
 * camera is the main one. The expected numbers follow from one rule: size is half the visible
 * height in units, so 500 pixels at size 5 give 500 / 10 = 50 pixels per unit. Conversions back
 * take a distance from the camera, because a pixel alone doesn't tell how far away a point is.
 */
#include "engine/drawing/Camera.h"

#include <cmath>

#include "engine/EngineTest.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Screen.h"

namespace engine {
namespace {

class CameraTest : public EngineTest {
protected:
    static void ExpectNear(glm::vec3 actual, glm::vec3 expected) {
        for (int i = 0; i < 3; ++i)
            EXPECT_NEAR(actual[i], expected[i], 1e-3) << "axis " << i;
    }

    Camera& camera = Make<Camera>("camera");
};

TEST_F(CameraTest, FindsPlacesOnTheScreenAndBack) {
    World::Current().Part<Screen>().SetPixels({1000, 500});
    camera.size = 5;
    camera.Owner().transform.SetLocalPosition({2, 1, -10});
    EXPECT_EQ(camera.WorldToScreen({2, 1, 0}), glm::vec2(500, 250));
    // From the camera, this is 10 units to the right and 5 up: 500 + 10 * 50 = 1000 and 250 + 5 *
    // 50 = 500. The other z changes nothing, as there is no perspective.
    EXPECT_EQ(camera.WorldToScreen({12, 6, 3}), glm::vec2(1000, 500));
    ExpectNear(camera.ScreenToWorld({0, 0}, 10), {-8, -4, 0});

    // Half the width: the height stays the same, and so does the size of a unit.
    camera.viewport = {{0.5f, 0}, {0.5f, 1}};
    // The viewport covers the pixels from 500 to 1000, so its middle is at 750.
    EXPECT_EQ(camera.WorldToScreen({2, 1, 0}), glm::vec2(750, 250));
    EXPECT_EQ(camera.WorldToScreen({3, 1, 0}), glm::vec2(800, 250));
    EXPECT_EQ(camera.WorldToViewport({2, 6, 0}), glm::vec2(0.5f, 1));
    EXPECT_FLOAT_EQ(camera.VisibleWidth(), 10);
}

TEST_F(CameraTest, MayShowOnlyAPartOfItsView) {
    World::Current().Part<Screen>().SetPixels({1000, 500});
    camera.size = 5;
    // The upper right quarter of the view fills the whole screen: 10 units on 1000 pixels are 100
    // per unit, and the lower left corner is the middle of the full view.
    camera.viewRect = {{0.5f, 0.5f}, {0.5f, 0.5f}};
    EXPECT_EQ(camera.WorldToScreen({0, 0, 0}), glm::vec2(0, 0));
    EXPECT_EQ(camera.WorldToScreen({10, 5, 0}), glm::vec2(1000, 500));
    ExpectNear(camera.ScreenToWorld({500, 250}), {5, 2.5f, 0});
    EXPECT_EQ(camera.View().pixelsPerUnit, 100);
}

TEST_F(CameraTest, LooksDownAtAFloor) {
    camera.Owner().transform.SetLocalPosition({0, 10, 0});
    // The camera now looks straight down, so the top of the picture points along z, and a distance
    // of 10 ends on the floor.
    camera.Owner().transform.SetLocalAngles({90, 0, 0});
    ExpectNear(camera.ViewportToWorld({0.5f, 0.5f}, 10), {0, 0, 0});
    ExpectNear(camera.ViewportToWorld({0.5f, 1}, 10), {0, 0, 5});
    glm::vec3 place(1, 0, 2);
    ExpectNear(camera.ScreenToWorld(camera.WorldToScreen(place), 10), place);
}

TEST_F(CameraTest, TheMainOneIsTheFirstThatIsNoOverlay) {
    camera.isOverlay = true;
    EXPECT_EQ(Camera::Main(), nullptr);
    Camera& late = Make<Camera>();
    late.depth = 2;
    Camera& early = Make<Camera>();
    // Made later, but its depth is lower than 2, and the lowest depth counts as the first.
    EXPECT_EQ(Camera::Main(), &early);
    early.SetEnabled(false);
    EXPECT_EQ(Camera::Main(), &late);
    early.SetEnabled(true);
    EXPECT_EQ(Camera::Main(), &early);
}

TEST_F(CameraTest, SurvivesNonsense) {
    World::Current().Part<Screen>().SetPixels({0, -3});
    // These lead to divisions by zero if they are used as they are. NAN also slips through a test
    // such as size <= 0, because that comparison is false.
    for (float size : {0.0f, -1.0f, NAN}) {
        camera.size = size;
        camera.viewport.size = {0, 0};
        glm::vec2 place = camera.WorldToScreen({1, 1, 1});
        glm::vec3 point = camera.ScreenToWorld({1, 1});
        EXPECT_TRUE(std::isfinite(place.x) && std::isfinite(point.x)) << size;
    }
}

}  // namespace
}  // namespace engine
