/*
 * Feeds frames of a chosen length to the frame rate governor and checks the level, target frame
 * rate and drawing scale that it settles on. The governor has two levels below the normal one, and
 * it writes its decisions into the shared RenderSettings, where the tests read them.
 */
#include "ui/frames/FPSManager.h"

#include "engine/data/Record.h"
#include "engine/drawing/RenderSettings.h"
#include "engine/ui/Selectable.h"
#include "ui/menus/MenuTest.h"

namespace quib {
namespace {

using Mode = FPSManager::Mode;

/// A machine with the frame rate that the test sets.
class FPSManagerTest : public MenuTest {
protected:
    // The members below are initialised before this body runs, so the governor already exists when
    // real time is switched on.
    FPSManagerTest() { settings.isRealTime = true; }

    // Runs as many frames as fit into the time: 3.2 seconds at 45 frames per second are 144 frames
    // of 1/45 second.
    void Draw(int framesPerSecond, double seconds) {
        for (int i = 0; i < int(seconds * framesPerSecond); ++i)
            world.RunFrame(1.0 / framesPerSecond);
    }

    FPSManager& governor = Object::Create("governor").Add<FPSManager>([](FPSManager& made) {
        FromJson(made, R"({"ignoreLoadTime": 0, "levels": [
            {"fpsThreshold": 50, "reduceFpsTo": 30}, {"fpsThreshold": 25, "scaleFactor": 0.7}]})",
                 "governor");
    });
    RenderSettings& settings = world.Part<RenderSettings>();
};

TEST_F(FPSManagerTest, GoesDownTheLadderOnASlowMachineAndUpAgainAfterAWhile) {
    // Each step starts where the last one ended. A rate of 45 is under the threshold of 50 and
    // lowers the target to 30; 20 is under 25 and adds the scale of 0.7. At 31 the machine keeps
    // up with the lowered target, and within ten seconds the governor is back at level 0.
    struct {
        int rate;
        double seconds;
        int level, target;
        float scale;
    } steps[] = {{60, 3.2, 0, 60, 1},
                 {45, 3.2, 1, 30, 1},
                 {20, 3.2, 2, 30, 0.7f},
                 {10, 3.2, 2, 30, 0.7f},  // there is no third step
                 {31, 10, 0, 60, 1}};
    for (const auto& step : steps) {
        Draw(step.rate, step.seconds);
        EXPECT_EQ(governor.CurrentLevel(), step.level) << step.rate;
        EXPECT_EQ(settings.targetFrameRate, step.target) << step.rate;
        EXPECT_EQ(settings.scale, step.scale) << step.rate;
    }
}

TEST_F(FPSManagerTest, FixedSettingsAreNotAdjusted) {
    // The fixed 15 replaces the 30 of the first level, while the scale still follows the ladder
    // down to 0.7.
    governor.SetFPSMode(Mode::Automatic | Mode::FPS15);
    Draw(15, 7);
    EXPECT_EQ(governor.CurrentLevel(), 2);
    EXPECT_EQ(settings.targetFrameRate, 15);
    EXPECT_EQ(settings.scale, 0.7f);
    // Without Automatic there is no current level, hence -1, and as the mode names no frame rate
    // the target is -1 too.
    governor.SetFPSMode(Mode::Scale50);
    EXPECT_EQ(governor.CurrentLevel(), -1);
    EXPECT_EQ(settings.targetFrameRate, -1);
    EXPECT_EQ(settings.scale, 0.5f);
}

TEST_F(FPSManagerTest, MenusRunAtTheFullFrameRate) {
    Draw(45, 3.2);
    MakeMenu(MenuId::Main);
    manager.Open(MenuId::Main);
    // The open menu lifts the target from the 30 of level 1 to 60. The level itself is kept, so
    // closing the menu brings the 30 back.
    EXPECT_EQ(settings.targetFrameRate, 60);
    Draw(20, 7);
    EXPECT_EQ(governor.CurrentLevel(), 1) << "nothing is measured meanwhile";
    manager.Close(MenuId::Main);
    EXPECT_EQ(settings.targetFrameRate, 30);
}

TEST_F(FPSManagerTest, ATapeSaysNothingAboutTheMachine) {
    settings.isRealTime = false;
    Draw(20, 10);
    EXPECT_EQ(governor.CurrentLevel(), 0);
}

}  // namespace
}  // namespace quib
