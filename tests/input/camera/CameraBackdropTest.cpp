/*
 * Checks that the backdrop fills the view for wide, tall and small screens, near and far camera
 * sizes, and distant positions, running one frame after each change so that it can follow.
 */
#include "input/camera/CameraBackdrop.h"

#include "engine/EngineTest.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"

namespace quib {
namespace {

using CameraBackdropTest = EngineTest;

TEST_F(CameraBackdropTest, CoversScreensOfAnyShapeWhereverTheCameraGoes) {
    // At 100 pixels a unit the picture is 25.6 by 16 units, so its edges lie 12.8 and 8 from the
    // middle. The limits below add 0.01 for rounding.
    const auto picture = Sprite::FromSvg("backdrop", R"(<svg viewBox="0 0 2560 1600"/>)");
    auto& renderer = Make<SpriteRenderer>("Backdrop");
    renderer.sprite = picture.get();
    renderer.Owner().Add<CameraBackdrop>();
    auto& camera = Make<Camera>("Camera");
    camera.Owner().transform.SetLocalAngles({90, 0, 0});  // looks down, as in battles

    for (const glm::ivec2 screen : {glm::ivec2(1280, 720), {2560, 720}, {600, 1200}, {800, 600}})
        for (const float size : {2.0f, 12.0f})
            for (const float way : {0.0f, -30.0f, 500.0f}) {
                world.Part<Screen>().SetPixels(screen);
                camera.size = size;
                camera.Owner().transform.SetWorldPosition({way, 10, way});
                RunFrames(1);
                for (const glm::vec2 corner : {glm::vec2(0), {1, 1}}) {
                    // Measured in the picture's own space, the limits stay the same however the
                    // backdrop is scaled. Two opposite corners are enough for a rectangle.
                    const glm::vec3 seen = renderer.Owner().transform.ToLocal(camera.ViewportToWorld(corner));
                    EXPECT_LE(std::abs(seen.x), 12.81f) << screen.x << " " << size << " " << way;
                    EXPECT_LE(std::abs(seen.y), 8.01f) << screen.x << " " << size << " " << way;
                }
            }
}

}  // namespace
}  // namespace quib
