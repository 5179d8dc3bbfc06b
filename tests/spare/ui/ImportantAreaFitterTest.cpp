/*
 * Loads a scene in which a picture of 400 by 200 is larger than its room of 100 by 100, and checks
 * that the fitter scales and moves it so that the important part is in view.
 */
#include "core/Engine.h"
#include "engine/FileTest.h"
#include "engine/scenes/Scene.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/UiRect.h"

namespace quib {
namespace {

using ImportantAreaFitterTest = FileTest;

TEST_F(ImportantAreaFitterTest, OfAPictureThatIsTooLargeTheImportantPartIsSeen) {
    Write("fitting.json", R"([{"name": "Room", "components": [
        {"class": "UiRect", "place": "Center", "size": [100, 100]},
        {"class": "ImportantAreaFitter", "container": "Room/Picture", "important": "Room/Picture/Face"}],
        "children": [{"name": "Picture", "components": [{"class": "UiRect", "place": "Center", "size": [400, 200]}],
            "children": [{"name": "Face", "components": [{"class": "UiRect", "place": "BottomLeft", "size": [40, 20]}]}]}]}])");
    world.scenes.Load("fitting.json");
    RunFrames(2);
    const Object& room = *world.scenes.FindObject("Room");
    // The face of 40 by 20 is enlarged by 100 / 40 = 2.5 to 100 by 50 and centred, which puts its
    // corner at -50, -25. Filling the height would take a factor of 5 and cut its sides.
    const Rect face = UiRect::Of(*room.Find("Picture/Face")).BoundsIn(room.transform);
    EXPECT_NEAR(face.min.x, -50, 0.01);
    EXPECT_NEAR(face.min.y, -25, 0.01);
    EXPECT_NEAR(face.size.x, 100, 0.01);
    EXPECT_NEAR(face.size.y, 50, 0.01);
}

}  // namespace
}  // namespace quib
