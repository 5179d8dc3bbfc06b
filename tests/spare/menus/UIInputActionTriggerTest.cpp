/*
 * Presses gamepad controls and keys and checks which of them reach a button through an input
 * action. The trigger sits on the button's object and is limited to the gamepad, so the keyboard
 * must not add clicks.
 */
#include "spare/menus/UIInputActionTrigger.h"

#include "engine/data/Assets.h"
#include "engine/data/Record.h"
#include "engine/input/Devices.h"
#include "engine/objects/Copy.h"
#include "engine/ui/UiTest.h"
#include "input/InputManager.h"
#include "ui/buttons/QuibButton.h"

namespace quib {
namespace {

class UIInputActionTriggerTest : public UiTest {
protected:
    template <class AnyControl>
    void PressAndRelease(AnyControl control) {
        auto& devices = world.Part<Devices>();
        devices.Press(control);
        devices.Release(control);
        RunFrames(1);
    }
};

TEST_F(UIInputActionTriggerTest, AnActionPressesItsButton) {
    world.assets.SetFolder("content");
    // The input setup comes from the game's own content and has to exist before the trigger is
    // added.
    Copy(*Assets::Get<Object>("global/input.json"));
    auto& button = Place<QuibButton>("next", {100, 100});
    // The settings are filled in while the component is being added, not after it.
    button.Owner().Add<UIInputActionTrigger>([](UIInputActionTrigger& trigger) {
        FromJson(trigger, R"({"action": "input/actions.json/Menus/nextPage", "inputTypes": "Gamepad"})",
                 "next");
    });
    EventCounter clicks;
    button.OnClick.Subscribe(&clicks, &EventCounter::Nothing);
    PressAndRelease(GamepadControl::South);
    PressAndRelease(GamepadControl::RightShoulder);
    // Two controls were pressed, but just one click may arrive.
    EXPECT_EQ(clicks.count, 1);
    PressAndRelease(Key::Enter);
    // The count is cumulative, so it has to stay at 1 after both keys.
    PressAndRelease(Key::PageDown);
    EXPECT_EQ(clicks.count, 1) << "not with keys in hand";
}

}  // namespace
}  // namespace quib
