/*
 * Drives one keyboard action through its three phases while listeners are connected or removed and
 * its map is switched on or off. Every round presses and releases the same key, so the recorded
 * text shows which of the two conditions let the events through.
 */
#include "spare/input/InputExtensions.h"

#include "engine/FileTest.h"
#include "engine/input/Devices.h"

namespace quib {
namespace {

using InputExtensionsTest = FileTest;

TEST_F(InputExtensionsTest, SingleActionsAreConnectedAndLetGo) {
    Write("actions.json", R"({"class": "InputActions", "maps": [{"name": "Walk", "actions": [
        {"name": "jump", "bindings": [{"path": "<Keyboard>/space"}]}]}]})");
    Ref<ActionMap> map;
    InputAction* jump = InputExtensions::Check({"actions.json/Walk/jump"}, map, "jump");
    ASSERT_TRUE(jump);
    struct Heard : Tracked {
        void Started(const ActionEvent&) { text += "started "; }
        void Performed(const ActionEvent&) { text += "performed "; }
        void Canceled(const ActionEvent&) { text += "canceled "; }
        std::string text;
    } heard;
    // Connecting has to come first: the second pass makes the same calls with false and so takes
    // away what the first pass added. It then expects silence even with the map enabled.
    for (const bool isRegistered : {true, false}) {
        InputExtensions::RegisterStarted(jump, &heard, &Heard::Started, isRegistered);
        InputExtensions::RegisterPerformed(jump, &heard, &Heard::Performed, isRegistered);
        InputExtensions::RegisterCanceled(jump, &heard, &Heard::Canceled, isRegistered);
        for (const bool isEnabled : {true, false}) {
            InputExtensions::SetEnabled(map.Get(), isEnabled);
            world.Part<Devices>().Press(Key::Space);
            world.Part<Devices>().Release(Key::Space);
            RunFrames(1);
            // Taking the text out and leaving it empty keeps one round's events from counting in
            // the next.
            EXPECT_EQ(std::exchange(heard.text, ""),
                      isRegistered && isEnabled ? "started performed canceled " : "");
        }
    }
    InputExtensions::SetEnabled(nullptr, true);
    EXPECT_EQ(TakeErrors(), "InputExtensions.SetEnabled: There is no action map\n");
}

}  // namespace
}  // namespace quib
