/*
 * Switches the window between three shapes and checks that the button takes the size of the layout
 * for each, with no frame run in between.
 */
#include "engine/FileTest.h"
#include "engine/drawing/Screen.h"
#include "engine/scenes/Scene.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/UiRect.h"

namespace quib {
namespace {

using namespace engine;

using LayoutOverrideTest = FileTest;

/// As when a player resizes the window.
TEST_F(LayoutOverrideTest, EachShapeOfTheWindowHasItsLayoutWhateverCameBefore) {
    Write("layouts.json", R"([{"name": "Button", "components": [
        {"class": "UiRect", "place": "Center", "size": [1, 1]},
        {"class": "PhoneLayout", "size": [2, 2]}, {"class": "NarrowLayout", "size": [3, 3]}]}])");
    world.scenes.Load("layouts.json");
    RunFrames(2);
    auto& button = UiRect::Of(*world.scenes.Loaded().back()->Roots().front());
    struct Case {
        glm::ivec2 window;
        float size;
    };
    // The size tells which layout is in force: 1 is the plain UiRect, 2 the PhoneLayout and 3 the
    // NarrowLayout.
    constexpr Case usual{{1280, 720}, 1}, small{{800, 400}, 2}, narrow{{1024, 768}, 3};
    // These seven entries contain all six changes from one shape to another, so a value left over
    // from the previous layout would show.
    for (const Case& one : {usual, narrow, small, usual, small, narrow, usual}) {
        world.Part<Screen>().SetPixels(one.window);
        EXPECT_EQ(button.SizeDelta().x, one.size) << one.window.x << " x " << one.window.y;
    }
}

}  // namespace
}  // namespace quib
