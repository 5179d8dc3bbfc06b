/*
 * Connects listeners to input actions through a hookup and checks what they hear when a key is
 * pressed. The actions come from a small JSON file with two maps, and the listener writes each
 * phase into a text that Press returns.
 */
#include "input/actions/InputHookup.h"

#include "engine/FileTest.h"
#include "engine/input/Devices.h"

namespace quib {
namespace {

class InputHookupTest : public FileTest {
protected:
    InputHookupTest() {
        Write("actions.json", R"({"class": "InputActions", "maps": [
            {"name": "Walk", "actions": [
                {"name": "jump", "bindings": [{"path": "<Keyboard>/space"}]}]},
            {"name": "Menu", "actions": [{"name": "next", "bindings": [{"path": "<Keyboard>/n"}]}]}]})");
        for (const char* name : {"Walk/jump", "Menu/next"})
            ActionReference{"actions.json/" + std::string(name)}.Resolve()->SetEnabled(true);
    }

    // The text is cleared first, so the result holds this press alone. The frame after the release
    // is needed for the canceled phase to arrive.
    std::string Press(Key key, double seconds = frameSeconds) {
        heard.text.clear();
        auto& devices = world.Part<Devices>();
        devices.Press(key);
        RunSeconds(seconds);
        devices.Release(key);
        RunFrames(1);
        return heard.text;
    }

    struct Heard : Tracked {
        void Started(const ActionEvent&) { text += "started "; }
        void Performed(const ActionEvent&) { text += "performed "; }
        void Canceled(const ActionEvent&) { text += "canceled "; }
        std::string text;
    } heard;

    const ActionReference jump{"actions.json/Walk/jump"};
    InputHookup hookup;
};

TEST_F(InputHookupTest, OneCallDetachesAll) {
    hookup.Connect(jump, "jump").ToStarted(&heard, &Heard::Started).ToCanceled(&heard, &Heard::Canceled);
    // Connecting the same action again adds a listener and keeps those of the first call.
    hookup.Connect(jump, "jump").ToPerformed(&heard, &Heard::Performed);
    EXPECT_EQ(Press(Key::Space), "started performed canceled ");
    hookup.Clear();
    EXPECT_EQ(Press(Key::Space), "");
}

TEST_F(InputHookupTest, WrongActionNamesAreLogged) {
    // The map starts empty and is filled by the first reference that resolves. "run" and "fly"
    // leave it empty, jump makes it Walk, and next is then found to be in Menu. That last error is
    // only a report, since the listener is connected anyway.
    Ref<ActionMap> map;
    hookup.Connect({}, map, "run").ToPerformed(&heard, &Heard::Performed);
    hookup.Connect({"actions.json/Walk/fly"}, map, "fly").ToPerformed(&heard, &Heard::Performed);
    hookup.Connect(jump, map, "jump");
    hookup.Connect({"actions.json/Menu/next"}, map, "next").ToPerformed(&heard, &Heard::Performed);
    EXPECT_EQ(map->Name(), "Walk");
    EXPECT_EQ(TakeErrors(),
              "Input action reference 'run' not assigned\n"
              "Input action reference 'fly' does not point to a valid action\n"
              "Input action 'next' is in a different action map (Menu instead of Walk)\n");
    EXPECT_EQ(Press(Key::N), "performed ") << "it works all the same";
}

}  // namespace
}  // namespace quib
