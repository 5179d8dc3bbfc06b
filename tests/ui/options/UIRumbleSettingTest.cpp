/*
 * Builds an options page from JSON and checks which of its parts are active as a gamepad is
 * connected and disconnected.
 */
#include "ui/options/UIRumbleSetting.h"

#include "ui/options/OptionsTest.h"

namespace quib {
namespace {

TEST_F(OptionsTest, RumbleIsAnOptionOnlyForThoseWhoCanFeelIt) {
    Object& options = Load(R"({"name": "Options",
        "components": [{"class": "UIRumbleSetting", "settingContainer": "Options/Slider",
            "rumbleIcons": [{"deviceName": "gamepadRumbler", "deviceIcon": "Options/Gamepad"},
                            {"deviceName": "AndroidRumbler", "deviceIcon": "Options/Phone"}],
            "fallbackRumbleIcon": "Options/Any", "noRumbleIcon": "Options/None"}],
        "children": [{"name": "Slider"}, {"name": "Gamepad"}, {"name": "Phone"}, {"name": "Any"},
                     {"name": "None"}]})");
    // Names the active children in their order in the JSON, each followed by a space.
    const auto shown = [&] {
        std::string names;
        for (const Object* child : options.Children())
            if (child->IsActive()) names += child->Name() + " ";
        return names;
    };
    EXPECT_EQ(shown(), "None ");
    devices.Connect(DeviceKind::Gamepad);
    RunFrames(1);
    // The gamepad has an icon of its own, so the fallback icon stays hidden.
    EXPECT_EQ(shown(), "Slider Gamepad ");
    // Losing the device must lead back to the first state, so the setting has to follow changes
    // and not only look once at the start.
    devices.Disconnect(DeviceKind::Gamepad);
    RunFrames(1);
    EXPECT_EQ(shown(), "None ");
}

}  // namespace
}  // namespace quib
