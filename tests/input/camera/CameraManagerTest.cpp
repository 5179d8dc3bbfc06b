/*
 * Loads small scenes with camera rigs and checks that the game's one camera moves to the newest
 * rig, takes over its settings and outlives it. The main and the interface camera are copies of
 * the game's own assets, while rigs and aspect ranges are written by the tests. The later tests
 * cover aspect ranges that make no sense, a second camera, and routines that wait for a camera
 * movement.
 */
#include "input/camera/CameraManager.h"

#include <glm/geometric.hpp>

#include "engine/FileTest.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/objects/Copy.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Canvas.h"
#include "input/camera/CameraLimitAspectRatio.h"
#include "input/camera/CameraMovement.h"

namespace quib {
namespace {

/// The game's own cameras, and scenes that use them.
class CameraManagerTest : public FileTest {
protected:
    CameraManagerTest() {
        world.assets.SetFolder("content");
        ui = &Copy(*Assets::Get<Object>("global/ui-camera.json"));
        main = Copy(*Assets::Get<Object>("global/camera.json")).Get<CameraManager>();
        // From here on asset names lead to the test's own folder, so the cameras have to be copied
        // before.
        world.assets.SetFolder(folder);
        Write("wide.json", R"({"class": "CameraAspectRatioRange", "maxAspectNum": 21})");
        Write("battle.json", R"([{"name": "Battle", "position": [3, 4, 5], "components": [
            {"class": "CameraRig", "cameraSortAxis": [0, 0, 1], "aspectLimit": "wide.json"}]}])");
        Write("room.json", R"([{"name": "Room", "components": [{"class": "CameraRig"}]}])");
    }

    void Load(const char* scene) { world.scenes.Load(scene), RunFrames(1); }
    void Unload(const char* scene) { world.scenes.Unload(scene), RunFrames(1); }
    std::string RigName() { return main->CurrentRig() ? main->CurrentRig()->Owner().Name() : ""; }

    Ref<CameraManager> main;
    Ref<Object> ui;
};

TEST_F(CameraManagerTest, TheCameraGoesFromRigToRigAndReturns) {
    Load("battle.json");
    EXPECT_EQ(RigName(), "Battle");
    EXPECT_EQ(main->Owner().transform.WorldPosition(), glm::vec3(3, 4, 5));
    EXPECT_EQ(main->Cam()->sortAxis, glm::vec3(0, 0, 1));
    EXPECT_NE(main->GetController<CameraRig>(), nullptr);

    // The battle is still loaded, but the newer rig takes the camera. The sort axis goes back to
    // zero because this rig names none.
    Load("room.json");
    EXPECT_EQ(RigName(), "Room");
    EXPECT_EQ(main->Cam()->sortAxis, glm::vec3(0));
    Unload("battle.json");
    EXPECT_EQ(RigName(), "Room") << "the battle had lost it before";
    // With the last rig gone the camera has none, but it must still exist and be the main one.
    Unload("room.json");
    EXPECT_EQ(RigName(), "");
    EXPECT_EQ(Camera::Main(), main->Cam());
}

TEST_F(CameraManagerTest, ARigThatWasSwitchedOffDoesNotTakeTheCameraWithIt) {
    Load("battle.json");
    // The camera is switched off along with its rig, so there is no main one for now. When the
    // scene goes, the camera must come back active and not be destroyed with the rig.
    main->CurrentRig()->Owner().SetActive(false);
    EXPECT_EQ(CameraManager::Main(), nullptr);
    Unload("battle.json");
    ASSERT_TRUE(main);
    EXPECT_EQ(CameraManager::Main(), main.Get());
    EXPECT_EQ(Camera::Main(), main->Cam());
}

TEST_F(CameraManagerTest, BothCamerasKeepToTheShapeOfTheRig) {
    // Without a range of its own, a rig keeps the view between 1.6 and 16:9. 1024x768 is 1.333, so
    // 1.333 / 1.6 = 0.8333 of the height is used, with 0.0833 left free on each side. 2000x1000 is
    // 2, so 1.778 / 2 = 0.8889 of the width is used. The battle's wider range lets the same screen
    // be filled.
    const struct {
        glm::ivec2 pixels;
        const char* scene;
        Rect expected;
    } cases[] = {
        {{1600, 1000}, "room.json", {{0, 0}, {1, 1}}},
        {{1600, 900}, "room.json", {{0, 0}, {1, 1}}},
        {{1024, 768}, "room.json", {{0, 0.0833f}, {1, 0.8333f}}},
        {{2000, 1000}, "room.json", {{0.0556f, 0}, {0.8889f, 1}}},
        {{2000, 1000}, "battle.json", {{0, 0}, {1, 1}}},
    };
    for (const auto& one : cases) {
        world.Part<Screen>().SetPixels(one.pixels);
        Load(one.scene);
        for (const Camera* camera : {main->Cam(), ui->Get<Camera>()})
            for (int i = 0; i < 2; ++i) {
                EXPECT_NEAR(camera->viewport.min[i], one.expected.min[i], 0.0001f) << one.pixels.x;
                EXPECT_NEAR(camera->viewport.size[i], one.expected.size[i], 0.0001f) << one.pixels.x;
            }
        Unload(one.scene);
    }
}

TEST_F(CameraManagerTest, ARangeThatMakesNoSenseChangesNothing) {
    // A denominator of 0 gives no ratio, so this range must leave the viewport as it was.
    Write("broken.json", R"({"class": "CameraAspectRatioRange", "minAspectDen": 0})");
    auto* broken = Assets::Get<CameraAspectRatioRange>("broken.json");
    world.Part<Screen>().SetPixels({1000, 1000});
    const Rect before = main->Cam()->viewport;
    main->Get<CameraLimitAspectRatio>()->SetCurrentRange(broken);
    EXPECT_EQ(main->Cam()->viewport.size, before.size);
    // The least shape is 20 / 10 = 2. A square screen has 1, so 1 / 2 = 0.5 of the height remains.
    Write("one-sided.json", R"({"class": "CameraAspectRatioRange", "minAspectNum": 20, "minAspectDen": 10})");
    main->Get<CameraLimitAspectRatio>()->SetCurrentRange(
        Assets::Get<CameraAspectRatioRange>("one-sided.json"));
    EXPECT_EQ(main->Cam()->viewport.size, glm::vec2(1, 0.5f)) << "the narrowest shape counts first";
    main->Get<CameraLimitAspectRatio>()->SetCurrentRange(broken);
    // A fixed shape counts even in the broken range and acts at once, without the range being set
    // again: 1 / 4 = 0.25.
    broken->SetOverrideFixedAspect(4);
    EXPECT_EQ(main->Cam()->viewport.size, glm::vec2(1, 0.25f));
}

TEST_F(CameraManagerTest, ASecondCameraGoesAway) {
    Ref second = &Copy(main->Owner());
    RunFrames(1);
    EXPECT_FALSE(second);
    EXPECT_EQ(CameraManager::Main(), main.Get());
}

struct Follower : Component {
    // The routine holds its own share of the movement, which therefore stays alive for as long as
    // the routine waits.
    Routine Wait(std::shared_ptr<CameraMovement> movement) {
        co_await *movement;
        hasArrived = true;
    }
    bool hasArrived = false;
    BOOST_DESCRIBE_CLASS(Follower, (Component), (), (), ())
};
REGISTER_COMPONENT(Follower)

TEST_F(CameraManagerTest, AwaitingAMovementEndsWithIt) {
    auto movement = std::make_shared<CameraMovement>(glm::vec2(1, 2), std::nullopt, 0.5f);
    auto& follower = Make<Follower>();
    follower.Start(follower.Wait(movement));
    RunFrames(2);
    EXPECT_FALSE(follower.hasArrived);
    movement->EndMovement(false);
    RunFrames(1);
    EXPECT_TRUE(follower.hasArrived);
    follower.hasArrived = false;
    // No frame runs before the check: awaiting a movement that has ended must go straight on
    // instead of waiting for an end that won't come again.
    follower.Start(follower.Wait(movement));
    EXPECT_TRUE(follower.hasArrived) << "it had ended before";
}

}  // namespace
}  // namespace quib
