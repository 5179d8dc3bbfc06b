/*
 * Tests two components that prepare cameras: one sets a camera's sort axis while it is enabled,
 * the other gives a canvas its viewing camera. The scenes come from files, so the components get
 * their settings the way content does, and the results are read from the Camera and Canvas beside
 * them.
 */
#include <glm/geometric.hpp>

#include "engine/FileTest.h"
#include "engine/data/Assets.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/Copy.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Canvas.h"
#include "spare/input/CameraSortMode.h"
#include "spare/input/UIAssignCamera.h"

namespace quib {
namespace {

using CameraHelpersTest = FileTest;

TEST_F(CameraHelpersTest, ASortModeLastsAsLongAsItIsEnabled) {
    Write("modes.json", R"([
        {"name": "Own", "components": [{"class": "Camera"}, {"class": "CameraSortMode", "mode": "CustomAxis", "axis": [0, 1, 0]}]},
        {"name": "Ahead", "angles": [0, 90, 0], "components": [
            {"class": "Camera"}, {"class": "CameraSortMode", "mode": "CustomAxis", "useCameraForwardAxis": true}]},
        {"name": "Usual", "components": [{"class": "Camera", "sortAxis": [0, 1, 0]}, {"class": "CameraSortMode"}]}])");
    world.scenes.Load("modes.json");
    RunFrames(1);
    // A yaw of 90 degrees turns the forward axis to x, hence (1, 0, 0) for "Ahead". "Usual" loses
    // the axis given in its file, because the sort mode without settings overrides the camera's
    // own.
    const std::pair<const char*, glm::vec3> cases[] = {
        {"Own", {0, 1, 0}}, {"Ahead", {1, 0, 0}}, {"Usual", {0, 0, 0}}};
    for (const auto& [name, expected] : cases) {
        Object& object = *world.scenes.FindObject(name);
        // This must stay a reference, since it is read again after the component is disabled.
        const glm::vec3& axis = object.Get<Camera>()->sortAxis;
        EXPECT_LT(glm::distance(axis, expected), 0.001f) << name;
        object.Get<CameraSortMode>()->SetEnabled(false);
        EXPECT_EQ(axis, glm::vec3(0)) << name;
    }
}

TEST_F(CameraHelpersTest, CanvasesFindTheCameraForTheUi) {
    world.assets.SetFolder("content");
    const Object& ui = Copy(*Assets::Get<Object>("global/ui-camera.json"));
    Object& object = Object::Create("canvas");
    auto& canvas = object.Add<Canvas>();
    object.Add<UIAssignCamera>();
    EXPECT_EQ(canvas.ViewingCamera(), ui.Get<Camera>());
}

}  // namespace
}  // namespace quib
