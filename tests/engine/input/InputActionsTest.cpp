/*
 * Checks how input actions loaded from JSON react to devices. The fixture writes a file with the
 * maps Walk and Menu, loads it and subscribes Notes to all their events. A test enables a map or a
 * single action, feeds Devices and compares the texts of the next frames. An action goes through
 * started, performed and canceled, and an interaction such as the hold or the Repeat defined here
 * decides when. The last tests cover references by path and mistakes in a file.
 */
#include "engine/input/InputActions.h"

#include <fmt/format.h>

#include "engine/FileTest.h"
#include "engine/TestListener.h"
#include "engine/input/ActionReference.h"
#include "engine/input/Devices.h"

namespace engine {
namespace {

/// A custom interaction: repeats the press of a held button.
class Repeat : public Interaction {
public:
    // The JSON below names only the class, so these defaults apply: a second press after 0.5
    // seconds, then one every 0.1 seconds.
    float delay = 0.5f;
    float rate = 0.1f;

    void Process(InteractionContext& context) override {
        if (context.Phase() == ActionPhase::Waiting) {
            if (!context.IsActuated()) return;
            context.Start();
            // The first press counts at once. The timeout then brings Process back although no
            // control changes.
            context.Perform();
            context.SetTimeout(delay);
        } else if (!context.IsActuated()) {
            // The release is looked at before the timeout, so a button let go at that very moment
            // performs nothing more.
            context.Cancel();
        } else if (context.IsTimedOut()) {
            context.Perform();
            // A timeout holds for one round only, so each repeat has to set the next.
            context.SetTimeout(rate);
        }
    }

private:
    BOOST_DESCRIBE_CLASS(Repeat, (Interaction), (), (), (delay, rate))
};
// The registration lets a file choose this interaction with "class": "Repeat".
REGISTER_VALUE(Repeat, Interaction)

class InputActionsTest : public FileTest {
protected:
    InputActionsTest() {
        // The tests rely on the order of the bindings, since events and FindBinding name them by
        // index: for move the stick is 0 and the keys are 1, for jump the space key is 0 and the
        // trigger is 1.
        Write("actions.json", R"({
            "class": "InputActions",
            "schemes": ["Gamepad", "MouseAndKeyboard"],
            "maps": [
                {"name": "Walk", "actions": [
                    {"name": "move", "kind": "Value", "bindings": [
                        {"path": "<Gamepad>/leftStick", "groups": "Gamepad"},
                        {"up": "<Keyboard>/w", "down": "<Keyboard>/s", "left": "<Keyboard>/a",
                         "right": "<Keyboard>/d", "groups": "MouseAndKeyboard"}]},
                    {"name": "zoom", "kind": "Value", "bindings": [
                        {"path": "<Mouse>/scroll/y", "groups": "MouseAndKeyboard"},
                        {"negative": "<Keyboard>/q", "positive": "<Keyboard>/e"}]},
                    {"name": "jump", "bindings": [
                        {"path": "<Keyboard>/space", "groups": "MouseAndKeyboard"},
                        {"path": "<Gamepad>/rightTrigger", "groups": "MouseAndKeyboard;Gamepad"}]}]},
                {"name": "Menu", "actions": [
                    {"name": "skip", "interaction": {"class": "HoldInteraction", "duration": 0.5},
                     "bindings": [{"path": "<Keyboard>/space"}]},
                    {"name": "next", "interaction": {"class": "Repeat"},
                     "bindings": [{"path": "<Gamepad>/dpad/right"}]}]}]})");
        actions = Assets::Get<InputActions>("actions.json");
        for (const auto& map : actions->Maps()) {
            map->OnTriggered.Subscribe(&notes, &Notes::Triggered);
            for (const auto& action : map->Actions())
                for (auto* event : {&action->OnStarted, &action->OnPerformed, &action->OnCanceled})
                    event->Subscribe(&notes, &Notes::Hear);
        }
    }

    // The name is a map and an action, such as "Walk/jump". It has to exist in the file, because
    // an unknown path resolves to null and is dereferenced here.
    InputAction& Find(const std::string& name) { return *ActionReference{"actions.json/" + name}.Resolve(); }

    /// The events of the next frames: "jump started, jump performed".
    std::string Frames(int count = 1) {
        notes.text.clear();
        RunFrames(count);
        return notes.text;
    }

    struct Notes : Tracked {
        void Hear(const ActionEvent& event) {
            // The phase is used as an index, so this list has to follow the order of ActionPhase.
            // The two empty names stand for phases that these events don't report.
            constexpr const char* phases[] = {"", "", "started", "performed", "canceled"};
            text += text.empty() ? "" : ", ";
            text += event.action.Name() + " " + phases[int(event.phase)];
            // Values of 0 and 1 are left out when y is zero. A pressed key thus reads "jump
            // started", a half-pulled trigger "jump started 0.55" and a diagonal "0.707 0.707".
            if (event.value.y)
                text += fmt::format(" {:.3g} {:.3g}", event.value.x, event.value.y);
            else if (event.value.x && event.value.x != 1)
                text += fmt::format(" {:.3g}", event.value.x);
            heard = event.phase;
        }
        void Triggered(const ActionEvent& event) {
            // The map's event has to come after the action's own, so Hear must have stored the
            // same phase already.
            isAfterAction = event.phase == heard;
            binding = event.binding;
        }
        std::string text;
        ActionPhase heard = ActionPhase::Waiting;
        bool isAfterAction = false;
        int binding = -1;
    };

    Devices& devices = world.Part<Devices>();
    Ref<InputActions> actions;
    Notes notes;
};

TEST_F(InputActionsTest, AButtonIsPerformedByEachOfItsControls) {
    devices.Press(Key::Space);
    EXPECT_EQ(Frames(), "") << "no map is enabled";
    devices.Release(Key::Space);
    actions->FindMap("Walk")->SetEnabled(true);
    devices.Press(Key::Space);
    devices.Release(Key::Space);
    EXPECT_EQ(Frames(), "jump started, jump performed, jump canceled");
    EXPECT_TRUE(notes.isAfterAction);
    EXPECT_EQ(notes.binding, 0);

    auto trigger = [&](float value) {
        devices.Set(GamepadControl::RightTrigger, {value, 0});
        return Frames();
    };
    EXPECT_EQ(trigger(0.45f), "");
    EXPECT_EQ(trigger(0.55f), "jump started 0.55, jump performed 0.55");
    EXPECT_EQ(notes.binding, 1);
    // A press needs more than the 0.45 tried first, but once pressed the trigger holds at 0.45.
    // The limit for letting go is lower, so small movements don't repeat the press.
    EXPECT_EQ(trigger(0.45f), "") << "a trembling finger";
    devices.Press(Key::Space);
    EXPECT_EQ(Frames(), "") << "it is pressed already";
    // The space key still holds the action, which is canceled only when its last control is
    // released.
    EXPECT_EQ(trigger(0), "");
    devices.Release(Key::Space);
    EXPECT_EQ(Frames(), "jump canceled");
}

TEST_F(InputActionsTest, AValueIsPerformedOnEachChange) {
    actions->FindMap("Walk")->SetEnabled(true);
    devices.Press(Key::W);
    devices.Press(Key::D);
    // Each key is handled by itself, so W alone is performed first. W and D together are scaled to
    // length 1, which gives 0.707 for both axes.
    EXPECT_EQ(Frames(), "move started 0 1, move performed 0 1, move performed 0.707 0.707");
    devices.Press(Key::A);
    // A and D cancel each other out, and W remains.
    EXPECT_EQ(Frames(), "move performed 0 1");
    devices.Set(GamepadControl::LeftStick, {0.5, 0});
    // The binding with the greater length wins: the keys have 1, the stick has 0.5. Once W is
    // released, A and D add up to zero and the stick takes over.
    EXPECT_EQ(Frames(), "") << "the keys are pressed harder";
    devices.Release(Key::W);
    EXPECT_EQ(Frames(), "move performed 0.5");
    EXPECT_EQ(notes.binding, 0);
    devices.Set(GamepadControl::LeftStick, {0, 0});
    EXPECT_EQ(Frames(), "move canceled");

    devices.Scroll({0, 3});
    EXPECT_EQ(Frames(), "zoom started 3, zoom performed 3");
    devices.Scroll({0, 3});
    // A scroll is an amount per frame, so the same 3 is news again. Without a scroll the value
    // returns to 0, which cancels the action.
    EXPECT_EQ(Frames(), "zoom performed 3") << "as much once more";
    EXPECT_EQ(Frames(), "zoom canceled");
    devices.Press(Key::Q);
    EXPECT_EQ(Frames(), "zoom started -1, zoom performed -1");
}

TEST_F(InputActionsTest, AHoldIsPerformedWhenItWasLongEnough) {
    InputAction& skip = Find("Menu/skip");
    EXPECT_EQ(skip.GetInteraction<HoldInteraction>()->duration, 0.5f);
    EXPECT_FALSE(skip.GetInteraction<Repeat>());
    skip.SetEnabled(true);
    devices.Press(Key::Space);
    // The first frame only notices the press, so 24 steps have passed after 25 frames. The 26th
    // frame brings the 25th step and with it the 0.5 seconds.
    EXPECT_EQ(Frames(25), "skip started");
    EXPECT_EQ(Frames(), "skip performed");
    devices.Release(Key::Space);
    EXPECT_EQ(Frames(), "skip canceled");
    devices.Press(Key::Space);
    RunFrames(25);
    devices.Release(Key::Space);
    // Released too early, the hold is canceled without having been performed. The next 50 frames
    // show that its timeout is gone as well.
    EXPECT_EQ(Frames(), "skip canceled");
    EXPECT_EQ(Frames(50), "");
}

TEST_F(InputActionsTest, AGameCanAddItsOwnInteractions) {
    double start = 0;
    std::string times;
    Find("Menu/next").SetEnabled(true);
    const TestListener listener(Find("Menu/next").OnPerformed, [&](const ActionEvent& event) {
        times += fmt::format("{:.1f} ", event.time - start);
    });
    devices.Set(GamepadControl::Dpad, {1, 0});
    RunFrames(1);
    // The first press was written while start was still 0, so its text is no time since the press.
    // The substr below cuts off its four characters, such as "0.1 ".
    start = world.time.Exact(Clock::Unscaled);
    RunSeconds(1);
    devices.Set(GamepadControl::Dpad, {0, 0});
    RunSeconds(1);
    // The second after the release adds nothing to the list.
    EXPECT_EQ(times.substr(4), "0.5 0.6 0.7 0.8 0.9 1.0 ");
}

TEST_F(InputActionsTest, AButtonHeldSinceBeforeHasToBePressedAnew) {
    devices.Press(Key::Space);
    devices.Press(Key::W);
    RunFrames(1);
    actions->FindMap("Walk")->SetEnabled(true);
    EXPECT_EQ(Frames(), "move started 0 1, move performed 0 1") << "but a held direction counts";
    // The button was down before the map was enabled, so its release belongs to no press and
    // cancels nothing.
    devices.Release(Key::Space);
    EXPECT_EQ(Frames(), "");
    devices.Press(Key::Space);
    EXPECT_EQ(Frames(), "jump started, jump performed");
}

TEST_F(InputActionsTest, DisabledActionsAreCanceledAtOnce) {
    ActionMap& map = *actions->FindMap("Walk");
    map.SetEnabled(true);
    devices.Press(Key::W);
    devices.Press(Key::Space);
    RunFrames(1);
    notes.text.clear();
    map.SetEnabled(false);
    // The events come from within SetEnabled, with no frame in between, and the values are zero
    // right after it.
    EXPECT_EQ(notes.text, "move canceled, jump canceled");
    EXPECT_FALSE(map.IsEnabled());
    EXPECT_EQ(map.Find("move")->Value(), glm::vec2(0));

    map.Find("jump")->SetEnabled(true);
    // The key is still held, so it has to be released before a press can count. D stays without
    // effect because move is disabled with its map.
    devices.Release(Key::Space);
    devices.Press(Key::Space);
    devices.Press(Key::D);
    EXPECT_EQ(Frames(), "jump started, jump performed") << "an action can be enabled alone";
}

TEST_F(InputActionsTest, AListenerMayDisableTheMapInBetween) {
    ActionMap& map = *actions->FindMap("Walk");
    map.SetEnabled(true);
    // Notes was subscribed earlier and so writes "started" before this listener causes the cancel.
    // The action is then not performed, and W, which waits in the same frame, finds the map
    // disabled.
    const TestListener closer(Find("Walk/jump").OnStarted, [&] { map.SetEnabled(false); });
    devices.Press(Key::Space);
    devices.Release(Key::Space);
    devices.Press(Key::W);
    EXPECT_EQ(Frames(), "jump started, jump canceled");
    EXPECT_FALSE(Find("Walk/jump").IsEnabled());
}

TEST_F(InputActionsTest, UnpluggingAGamepadCancelsItsActions) {
    actions->FindMap("Walk")->SetEnabled(true);
    devices.Set(GamepadControl::LeftStick, {1, 0});
    RunFrames(1);
    devices.Disconnect(DeviceKind::Gamepad);
    EXPECT_EQ(Frames(), "move canceled");
}

TEST_F(InputActionsTest, ABindingBelongsToItsSchemes) {
    EXPECT_EQ(Find("Walk/move").FindBinding("MouseAndKeyboard"), 1);
    EXPECT_EQ(Find("Walk/jump").FindBinding("Gamepad"), 1);
    // A scheme has to match a whole name between the semicolons, so a part like "Game" finds
    // nothing. An empty name doesn't find a binding without groups either.
    EXPECT_EQ(Find("Walk/jump").FindBinding("Game"), -1);
    EXPECT_EQ(Find("Menu/skip").FindBinding(""), -1);
}

class Player : public Component {
public:
    ActionReference jump;

private:
    // Describing the field is what lets the file below fill it. The plain text there becomes the
    // path of the reference.
    BOOST_DESCRIBE_CLASS(Player, (Component), (), (), (jump))
};
REGISTER_COMPONENT(Player)

TEST_F(InputActionsTest, FieldsNameAnActionByItsFile) {
    Write("player.json", R"({"name": "Player", "components": [
        {"class": "Player", "jump": "actions.json/Walk/jump"}]})");
    const ActionReference& jump = Assets::Get<Object>("player.json")->Get<Player>()->jump;
    // Both ways lead to the same object, so an action enabled through the asset is enabled for the
    // component too.
    EXPECT_EQ(jump.Resolve(), actions->FindMap("Walk")->Find("jump"));
    EXPECT_EQ(&jump.Resolve()->Map(), actions->FindMap("Walk"));
    // Each path breaks in another way: empty, without a file, with a slash too many, or with an
    // unknown action or map.
    for (const char* path :
         {"", "jump", "/jump", "Walk/jump/", "actions.json/Walk/fly", "actions.json/Fly/jump"})
        EXPECT_FALSE(ActionReference{path}.Resolve()) << path;
    TakeErrors();
}

TEST_F(InputActionsTest, AMistakeIsReportedWithItsPlace) {
    Write("bad.json", R"({"class": "InputActions", "schemes": ["Gamepad"], "maps": [
        {"name": "Walk", "actions": [{"name": "jump", "bindings": [
            {"path": "<Keyboard>/spcae"}, {"path": "<Gamepad>/south/x"}, {"path": "<Gamepad>/leftStick/in"},
            {"path": "Gamepad/south"}, {"path": "<Gamepad>/south", "groups": "Gampad"}]}]}]})");
    auto* bad = Assets::Get<InputActions>("bad.json");
    // Errors follow the order in the file and name the file, map and action. A button has no x, a
    // stick has no "in", and a device needs its angle brackets.
    EXPECT_EQ(TakeErrors(),
              "bad.json: Walk/jump: there is no control \"<Keyboard>/spcae\"\n"
              "bad.json: Walk/jump: there is no control \"<Gamepad>/south/x\"\n"
              "bad.json: Walk/jump: there is no control \"<Gamepad>/leftStick/in\"\n"
              "bad.json: Walk/jump: there is no control \"Gamepad/south\"\n"
              "bad.json: Walk/jump: there is no control scheme \"Gampad\"\n");
    // The last binding has an unknown scheme but a valid control, so it still performs the action.
    // The four others don't keep the map from working.
    bad->FindMap("Walk")->SetEnabled(true);
    devices.Press(GamepadControl::South);
    RunFrames(1);
    EXPECT_EQ(bad->FindMap("Walk")->Find("jump")->Phase(), ActionPhase::Performed) << "the rest works";
}

}  // namespace
}  // namespace engine
