/*
 * Checks that a picture drawn into a wider area keeps its proportions and is centred.
 */
#include "spare/drawing/GUI.h"

#include "engine/TestListener.h"
#include "engine/drawing/DrawingTest.h"
#include "engine/drawing/Stage.h"

namespace quib {
namespace {

class GUITest : public DrawingTest {
protected:
    Ref<Sprite> sprite = Place("#ff8000", {9, 9}).sprite;
};

TEST_F(GUITest, APictureKeepsItsShape) {
    const TestListener listener(world.Part<Stage>().OnDraw, [&](const Camera* seenBy, DrawList* list) {
        // The area is a corner and a size, x from 100 to 400, so the square picture fills x from
        // 200 to 300.
        if (!seenBy) GUI(*list, *sprite, {{100, 0}, {300, 100}});
    });
    DrawFrame();
    EXPECT_EQ(PixelAt({205, 95}).Hex(), "#ff8000");
    EXPECT_EQ(PixelAt({295, 5}).Hex(), "#ff8000");
    EXPECT_EQ(PixelAt({195, 50}).Hex(), "#000000");
    EXPECT_EQ(PixelAt({250, 105}).Hex(), "#000000");
}

}  // namespace
}  // namespace quib
