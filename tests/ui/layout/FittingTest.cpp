/*
 * Puts a picture of 400 by 200 into a room of 100 by 100 and checks the rectangle that each way of
 * fitting gives it. Fit() writes a scene with the wanted component on the room, loads it, and
 * returns the picture's bounds in the room's coordinates, which have their origin in the middle.
 */
#include "core/Engine.h"
#include "engine/FileTest.h"
#include "engine/objects/Object.h"
#include "engine/scenes/Scene.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/UiRect.h"

namespace quib {
namespace {

/// A wide picture in a square room.
class FittingTest : public FileTest {
protected:
    /// Where the picture ends up in the room.
    Rect Fit(const std::string& fitting) {
        Write("fitting.json", R"([{"name": "Room", "components": [
            {"class": "UiRect", "place": "Center", "size": [100, 100]}, )" +
                                  fitting + R"(],
            "children": [{"name": "Picture", "components": [{"class": "UiRect", "place": "Center", "size": [400, 200]}],
                "children": [{"name": "Face", "components": [{"class": "UiRect", "place": "BottomLeft", "size": [40, 20]}]}]}]}])");
        world.scenes.Load("fitting.json");
        RunFrames(2);
        room = world.scenes.Loaded().back()->Roots().front().Get();
        return Inside("Picture");
    }
    Rect Inside(const char* path) { return UiRect::Of(*room->Find(path)).BoundsIn(room->transform); }

    static void Expect(const Rect& rect, const Rect& wanted) {
        EXPECT_NEAR(rect.min.x, wanted.min.x, 0.01);
        EXPECT_NEAR(rect.min.y, wanted.min.y, 0.01);
        EXPECT_NEAR(rect.size.x, wanted.size.x, 0.01);
        EXPECT_NEAR(rect.size.y, wanted.size.y, 0.01);
    }

    Ref<Object> room;
};

TEST_F(FittingTest, TheWholeChildFitsInside) {
    // The width decides: 100 / 400 is 0.25, so the picture becomes 100 by 50 and leaves 25 free
    // above and below.
    Expect(Fit(R"({"class": "UIScaleChildToFit"})"), {{-50, -25}, {100, 50}});
}

TEST_F(FittingTest, TheChildCanFillItWithoutAGap) {
    // The height decides: 100 / 200 is 0.5, so the picture becomes 200 by 100. Alignment 0 keeps
    // its left edge on the room's at -50, and it sticks out on the right as far as 150.
    Expect(Fit(R"({"class": "UIScaleChildToFit", "mode": "Fill", "alignment": 0})"),
           {{-50, -50}, {200, 100}});
}

}  // namespace
}  // namespace quib
