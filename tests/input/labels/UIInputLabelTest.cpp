/*
 * Checks which text or picture stands for an action or a control path on each kind of device. Most
 * tests press something to put a keyboard or gamepad in hand, then read what the label object
 * displays, or ask the labels library directly. The last two look at the data behind this: whether
 * each binding has a label, and when the path of a label covers the path of a control.
 */
#include "input/labels/UIInputLabel.h"

#include "engine/data/Record.h"
#include "engine/input/InputActions.h"
#include "engine/input/PrintedKeys.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "input/InputNames.h"
#include "input/InputTest.h"

namespace quib {
namespace {

class UIInputLabelTest : public InputTest {
protected:
    /// The text or picture shown by the label: "R", "pad-east".
    static std::string LookOf(Object& object) {
        // Text is looked for first, so a label that has both is described by its text. A missing
        // image and an image without a sprite both count as "nothing".
        if (auto* text = object.GetInChildren<UiText>()) return text->Text();
        auto* image = object.GetInChildren<UiImage>();
        return image && image->GetSprite() ? image->GetSprite()->Name() : "nothing";
    }
};

TEST_F(UIInputLabelTest, ShowsTheButtonOfTheDeviceInHand) {
    Object& other = Object::Create("instead", &canvas.Owner());
    auto& place = Place<UiGraphic>("label", {100, 100});
    auto& label = place.Owner().Add<UIInputLabel>(
        [](UIInputLabel& label) { label.SetAction({"input/actions.json/Battle/reset"}); });
    PressAndRelease(Key::Escape);
    EXPECT_EQ(LookOf(place.Owner()), "R");
    PressAndRelease(GamepadControl::South);
    EXPECT_EQ(LookOf(place.Owner()), "pad-east");
    // The label changes within the call, without waiting for a frame, and the result tells whether
    // the action was found.
    EXPECT_TRUE(label.SetAction({"input/actions.json/Battle/movePlayer"}));
    EXPECT_EQ(LookOf(place.Owner()), "pad-stick-left");
    PressAndRelease(Key::Escape);
    EXPECT_EQ(LookOf(place.Owner()), "W") << "the first of several keys";
    // Touch has no button to show for this action, so the label becomes empty.
    devices.FingerDown(0, {600, 600});
    RunFrames(1);
    EXPECT_EQ(LookOf(place.Owner()), "nothing");
    // An unknown action is refused with false and also reported as an error.
    EXPECT_FALSE(label.SetAction({"input/actions.json/Battle/nothing"}));
    EXPECT_NE(TakeErrors(), "");
    (void)other;
}

TEST_F(UIInputLabelTest, StaysOnItsDeviceIfThatIsFixed) {
    Object& place = Place<UiGraphic>("label", {100, 100}).Owner();
    // With a fixed device the label keeps showing the keyboard's key, even though a gamepad button
    // has just been pressed.
    place.Add<UIInputLabel>([](UIInputLabel& label) {
        FromJson(label, R"({"inputAction": "input/actions.json/Battle/reset",
                            "fixedDevice": "input/keyboard-labels.json"})",
                 "label");
    });
    PressAndRelease(GamepadControl::South);
    EXPECT_EQ(LookOf(place), "R");
}

TEST_F(UIInputLabelTest, TheKeyThatComesCloserIsShownAsItIsPrinted) {
    Object& diagram = Copy(*Assets::Get<Object>("menus/house-diagram.json"), &canvas.Owner());
    Object& key = *Ref(diagram.Find("Closer/Key"));
    // Takes a key or a gamepad button, since PressAndRelease accepts both, and reads the label
    // after the device has changed.
    const auto look = [&](auto control) {
        PressAndRelease(control);
        return LookOf(key);
    };
    EXPECT_EQ(look(Key::Escape), "+");
    EXPECT_EQ(look(GamepadControl::South), "pad-trigger-right");
    // Replaces the printed sign of one key. The label still names the same physical key, but shows
    // what the player sees on it.
    world.Part<PrintedKeys>().Set({{Key::Equals, "´"}});
    EXPECT_EQ(look(Key::Escape), "´") << "in Germany";
    // Nothing is pressed between this and the check, so the label has to follow the change of
    // keyboard by itself.
    world.Part<PrintedKeys>().Set({});
    EXPECT_EQ(LookOf(key), "+") << "as soon as he has switched to another keyboard";
}

/// Only the shoulder buttons' names differ between gamepads.
TEST_F(UIInputLabelTest, AGamepadShowsTheSignsThatAreOnIt) {
    const auto look = [&](const char* control) {
        const auto label = input->labels->GetLabel(std::string("<Gamepad>/") + control, InputType::Gamepad);
        return label && label->control.sprite ? label->control.sprite->Name() : "nothing";
    };
    struct Case {
        int number;
        const char *layout, *shoulder;
    };
    // The earlier gamepads stay connected, so each new one must be pressed to become the one whose
    // signs are shown. The name of the east button is the same on all three, which shows that
    // pictures without a variant are shared.
    for (const Case& one : {Case{1, "XboxGamepad", "pad-bumpers-shoulder-left"},
                            Case{2, "SwitchGamepad", "pad-letters-shoulder-left"},
                            Case{3, "PlayStationGamepad", "pad-shoulder-left"}}) {
        devices.Connect(DeviceKind::Gamepad, one.number, one.layout);
        devices.Press(GamepadControl::South, one.number);
        devices.Release(GamepadControl::South, one.number);
        RunFrames(1);
        EXPECT_EQ(look("leftShoulder"), one.shoulder);
        EXPECT_EQ(look("east"), "pad-east");
    }
}

/// A reminder to add a label for each new binding.
TEST_F(UIInputLabelTest, EveryControlOfTheGameHasALabel) {
    for (const auto& map : input->Controls()->Maps())
        for (const auto& action : map->Actions())
            for (const InputType type : {InputType::Gamepad, InputType::MouseAndKeyboard}) {
                // A negative index means that the action has no binding for this kind of device,
                // and then no label is needed.
                const int binding = action->FindBinding(InputManager::ControlSchemeForInputType(type));
                if (binding < 0) continue;
                const auto label = input->labels->GetLabel(*action, binding, type);
                // Names the map and the action, so that a failure tells which label has to be
                // added.
                EXPECT_TRUE(label && label->control.appearance) << map->Name() << " " << action->Name();
            }
}

TEST_F(UIInputLabelTest, APathMatchesPartsOfItsControlAndKindsOfItsDevice) {
    struct Case {
        const char* label;
        const char* path;
        bool matches;
        const char* complaint = "";
    };
    // Paths are compared by whole components: "leftStick" covers "leftStick/y", but neither the
    // longer name "leftStickPress" nor the other way round. Names are case-sensitive. The device
    // of the path may be a kind of the label's device, as XboxGamepad is of Gamepad, or a
    // wildcard. A malformed path or a foreign device is reported as well as refused, while an
    // empty label path just matches nothing.
    for (const Case& one : {
             Case{"<Gamepad>/leftStick", "<Gamepad>/leftStick/y", true},
             Case{"<Gamepad>/leftStick", "<Gamepad>/leftStickPress", false},
             Case{"<Gamepad>/leftStick/y", "<Gamepad>/leftStick", false},
             Case{"<Gamepad>/south", "<XboxGamepad>/south", true},
             Case{"<Gamepad>/south", "*/south", true},
             Case{"<Gamepad>/south", "<Keyboard>/south", false,
                  "InputControlLabel: Layouts in path don't match but devices did: Keyboard is not based on "
                  "Gamepad\n"},
             Case{"<Gamepad>/south", "/south", false,
                  "InputControlLabel: Expected path to contain layout (got 'Gamepad' and '/south')\n"},
             Case{"<Gamepad>", "<Gamepad>/south", false,
                  "InputControlLabel: Control path has less than two components: <Gamepad>\n"},
             Case{"<Gamepad>/{Submit}", "<Gamepad>/south", false,
                  "InputControlLabel: Control path second component does not have a name (maybe it's a "
                  "usage?): <Gamepad>/{Submit}\n"},
             Case{"<Gamepad>/south", "<Gamepad>/South", false},
             Case{"", "<Gamepad>/south", false},
         }) {
        UIInputLabelsDevice::InputControlLabel label;
        label.controlPath = one.label;
        EXPECT_EQ(label.MatchesPath("Gamepad", one.path), one.matches) << one.label << " " << one.path;
        // Compared for matching cases too, where the complaint is empty, so needless errors make
        // the test fail.
        EXPECT_EQ(TakeErrors(), one.complaint);
    }
}

}  // namespace
}  // namespace quib
