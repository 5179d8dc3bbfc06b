/*
 * Loads an object with a text from a file, draws a frame and checks the colors at single points.
 */
#include "engine/drawing/DrawingTest.h"
#include "engine/objects/Copy.h"

namespace engine {
namespace {

using TextRendererTest = DrawingTest;

TEST_F(TextRendererTest, ShowsTheTextOfAFileAtItsObject) {
    std::filesystem::copy("content/fonts/mplus-1-bold.otf", Folder() + "/letters.otf");
    Write("sign.json", R"({"name": "Sign", "position": [1, 0.5], "components": [
        {"class": "TextRenderer", "text": "<color=#00ff00>I</color>", "size": [0.6, 0.6],
         "style": {"font": "letters.otf", "size": 0.8, "horizontal": "Center", "vertical": "Middle"}}]})");
    Copy(*Assets::Get<Object>("sign.json"));
    DrawFrame();
    // The letter stands in the middle of its box; (1, 0) lies below that box, which ends at 0.5 -
    // 0.3 = 0.2.
    EXPECT_EQ(ColorAt({1, 0.5f}), "#00ff00");
    EXPECT_EQ(ColorAt({1.2f, 0.5f}), "#000000");
    EXPECT_EQ(ColorAt({1, 0}), "#000000");
}

}  // namespace
}  // namespace engine
