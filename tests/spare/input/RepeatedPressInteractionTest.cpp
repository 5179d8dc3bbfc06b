/*
 * Holds a key for a given time and counts how often its action is performed, to show that a held
 * button fires again by itself.
 */
#include "engine/FileTest.h"
#include "engine/input/Devices.h"
#include "input/actions/InputHookup.h"

namespace quib {
namespace {

using RepeatedPressInteractionTest = FileTest;

TEST_F(RepeatedPressInteractionTest, AHeldButtonRepeats) {
    Write("actions.json", R"({"class": "InputActions", "maps": [{"name": "Walk", "actions": [
        {"name": "turn", "bindings": [{"path": "<Keyboard>/t"}],
         "interaction": {"class": "RepeatedPressInteraction"}}]}]})");
    const ActionReference turn{"actions.json/Walk/turn"};
    // The action is enabled by hand before the key is pressed, as the test has no other code that
    // does it.
    turn.Resolve()->SetEnabled(true);
    struct Heard : Tracked {
        void Performed(const ActionEvent&) { ++count; }
        int count = 0;
    } heard;
    InputHookup hookup;
    hookup.Connect(turn, "turn").ToPerformed(&heard, &Heard::Performed);
    auto press = [&](double seconds) {
        world.Part<Devices>().Press(Key::T);
        RunSeconds(seconds);
        world.Part<Devices>().Release(Key::T);
        RunFrames(1);
        return std::exchange(heard.count, 0);
    };
    // The short hold counts once, and the longer one adds three repeats to that.
    EXPECT_EQ(press(0.4), 1);
    EXPECT_EQ(press(0.75), 4);
}

}  // namespace
}  // namespace quib
