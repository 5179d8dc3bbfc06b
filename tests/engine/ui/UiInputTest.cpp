/*
 * Feeds mouse, fingers and gamepad through Devices and checks what the buttons make of it. Unlike
 * tests that call the EventSystem directly, these need a frame to run before input has an effect.
 * The buttons share one counter, so the count tells that something was clicked and the selection
 * tells where. The gamepad tests add an action map, read from a file, that UiInput takes its
 * directions and commands from.
 */
#include "engine/FileTest.h"
#include "engine/data/Assets.h"
#include "engine/input/Devices.h"
#include "engine/input/Fingers.h"
#include "engine/input/InputActions.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiInput.h"
#include "engine/ui/UiTest.h"

namespace engine {
namespace {

/// Three buttons in a column, operated with every input device.
class UiInputTest : public UiTest {
protected:
    // From top to bottom, the middles are at y = 500, 350 and 200, so down leads from 0 to 1 to 2.
    UiInputTest() {
        for (int i = 0; i < 3; ++i) {
            buttons.push_back(&Place<Button>(std::to_string(i), {200, 500 - 150 * i}));
            buttons.back()->OnClick.Subscribe(&heard, &EventCounter::Nothing);
        }
    }

    std::string Selected() const { return events.Selected() ? events.Selected()->Name() : "none"; }

    Devices& devices = world.Part<Devices>();
    std::vector<Button*> buttons;
    EventCounter heard;
};

TEST_F(UiInputTest, APressAndAReleaseInOneFrameAreAClick) {
    devices.MoveMouse({200, 350});
    devices.Press(MouseControl::Left);
    // Before the next frame the button is up again. Looking only at its state in that frame would
    // miss the click.
    devices.Release(MouseControl::Left);
    RunFrames(1);
    EXPECT_EQ(heard.count, 1);
    devices.FingerDown(0, {200, 500});
    devices.FingerUp(0, {200, 500});
    RunFrames(1);
    EXPECT_EQ(heard.count, 2);
    EXPECT_EQ(Selected(), "0");
}

TEST_F(UiInputTest, NothingIsClickedWhenThePlayerLooksAway) {
    devices.FingerDown(0, {200, 500});
    RunFrames(1);
    EXPECT_TRUE(world.Part<Fingers>().Down()[0].startedOverUi);
    // Lets go of everything without a click, unlike FingerUp in the test above. The button keeps
    // the selection that the press gave it.
    devices.ReleaseAll();
    RunFrames(1);
    EXPECT_EQ(heard.count, 0);
    EXPECT_EQ(buttons[0]->State(), SelectionState::Selected);
}

TEST_F(UiInputTest, AHiddenCursorTouchesNothing) {
    devices.MoveMouse({200, 500});
    RunFrames(1);
    EXPECT_EQ(buttons[0]->State(), SelectionState::Highlighted);
    // The mouse hasn't moved, so the lock alone ends the highlight.
    devices.SetCursorLocked(true);
    RunFrames(1);
    EXPECT_EQ(buttons[0]->State(), SelectionState::Normal);
}

class UiActionsTest : public UiInputTest {
protected:
    // The order matters: the folder has to exist before the file is written, and the file has to
    // be complete before it is loaded. The stream is a temporary, so it is closed at the end of
    // its statement.
    UiActionsTest() {
        folder = testing::TempDir() + "UiActionsTest";
        std::filesystem::create_directories(folder);
        world.assets.SetFolder(folder);
        std::ofstream(folder + "/input.json")
            << R"({"class": "InputActions", "maps": [{"name": "UI", "actions": [
            {"name": "navigate", "kind": "Value", "bindings": [{"path": "<Gamepad>/leftStick"},
                                                             {"path": "<Gamepad>/dpad"}]},
            {"name": "submit", "bindings": [{"path": "<Gamepad>/south"}]},
            {"name": "cancel", "bindings": [{"path": "<Gamepad>/east"}]}]}]})";
        ActionMap& map = *Assets::Get<InputActions>("input.json")->FindMap("UI");
        map.SetEnabled(true);
        world.Part<UiInput>().SetActions(&map);
    }
    ~UiActionsTest() override { std::filesystem::remove_all(folder); }

    std::string folder;
};

TEST_F(UiActionsTest, AGamepadSelectsAndSubmits) {
    events.Select(&buttons[0]->Owner());
    devices.Set(GamepadControl::Dpad, {0, -1});
    // Back in the middle before a frame has run, so the push is seen only if changes between
    // frames are kept.
    devices.Set(GamepadControl::Dpad, {0, 0});
    devices.Press(GamepadControl::South);
    RunFrames(1);
    EXPECT_EQ(Selected(), "1") << "a short push counts, too";
    EXPECT_EQ(heard.count, 1);
}

TEST_F(UiActionsTest, AHeldDirectionGoesOnAfterAWhileEvenWhenTheGameIsPaused) {
    world.time.SetScale(0);
    events.Select(&buttons[0]->Owner());
    devices.Set(GamepadControl::LeftStick, {0, -1});
    // The first step comes at once and the next only after a wait. At 0.4 seconds there has been
    // one step, at 0.6 there have been two. The time scale is 0, so the wait can't be counted in
    // game time.
    RunSeconds(0.4);
    EXPECT_EQ(Selected(), "1");
    RunSeconds(0.2);
    EXPECT_EQ(Selected(), "2");
    devices.Set(GamepadControl::LeftStick, {0, 1});
    RunFrames(1);
    EXPECT_EQ(Selected(), "1") << "another direction needs no waiting";
}

}  // namespace
}  // namespace engine
