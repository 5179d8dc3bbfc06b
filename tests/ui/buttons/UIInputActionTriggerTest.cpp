/*
 * Checks that an input action presses the button on its own object when it comes from the gamepad,
 * and that keys do nothing.
 */
#include "ui/buttons/UIInputActionTrigger.h"

#include "engine/ui/UiTest.h"
#include "ui/buttons/QuibButton.h"
#include "ui/options/OptionsTest.h"

namespace quib {
namespace {

TEST_F(OptionsTest, AnActionPressesItsButton) {
    Object& object = Load(R"({"name": "Next", "components": [{"class": "QuibButton"},
        {"class": "UIInputActionTrigger", "action": "input/actions.json/Menus/nextPage",
         "inputTypes": "Gamepad"}]})");
    Heard clicks;
    object.Get<QuibButton>()->OnClick.Subscribe(&clicks, &Heard::Nothing);
    // Two gamepad controls are pressed but one click is counted, so a trigger that answered to any
    // control would fail here.
    PressAndRelease(GamepadControl::South);
    PressAndRelease(GamepadControl::RightShoulder);
    EXPECT_EQ(clicks.count, 1);
    PressAndRelease(Key::Enter);
    PressAndRelease(Key::PageDown);
    EXPECT_EQ(clicks.count, 1) << "not with keys in hand";
}

}  // namespace
}  // namespace quib
