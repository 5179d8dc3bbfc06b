/*
 * Plays device input to the input manager frame by frame and checks what follows from it: the
 * current input type, the selected control, and the menus that open or close. The manager, the
 * devices and the fake menu stack come from the shared fixture. Input takes effect when a frame
 * runs, so the tests set a control, run frames and then look. Many results depend on the device
 * used last, which is why a test often begins with a press that puts a gamepad or the mouse in
 * hand.
 */
#include "input/InputManager.h"

#include "engine/drawing/Screen.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "game/catalog/Catalog.h"
#include "game/save/SettingsKeeper.h"
#include "input/InputTest.h"

namespace quib {
namespace {

using InputManagerTest = InputTest;

TEST_F(InputManagerTest, TheInputTypeFollowsTheUsedDevice) {
    EXPECT_EQ(input->CurrentInputType(), InputType::Undefined);
    devices.FingerDown(0, {5, 5});
    devices.FingerUp(0, {5, 5});
    RunFrames(1);
    devices.FingerDown(0, {5, 5});
    devices.FingerUp(0, {5, 5});
    RunFrames(1);
    EXPECT_EQ(TakeChanges(), "Undefined>Touch") << "the second touch is no change";
    PressAndRelease(GamepadControl::South);
    EXPECT_EQ(TakeChanges(), "Touch>Gamepad");
    EXPECT_EQ(input->CurrentDevice(), devices.CurrentGamepad());
    PressAndRelease(Key::Enter);
    EXPECT_EQ(TakeChanges(), "Gamepad>MouseAndKeyboard");
    EXPECT_EQ(input->CurrentDevice(), devices.Find(DeviceKind::Keyboard));
    // The keyboard is still in hand here, so a wrongly counted press would be logged as a change
    // to the gamepad.
    PressAndRelease(GamepadControl::LeftStickPress);
    EXPECT_EQ(TakeChanges(), "") << "its action belongs to battles, and there is none";
}

TEST_F(InputManagerTest, AMouseThatIsOnlyTouchedIsNotInHand) {
    PressAndRelease(GamepadControl::South);
    EXPECT_TRUE(devices.IsCursorLocked());
    // The limit is a speed of 10 pixels a second, turned into the share of one frame. With frames
    // of 0.02 seconds it would be 0.2 pixels. The two moves below lie one percent under and over
    // it.
    const float slow = 10 * float(frameSeconds);  // pixels per frame
    devices.Set(MouseControl::Delta, {slow * 0.99f, 0});
    RunFrames(1);
    EXPECT_TRUE(input->UsingGamepad());
    devices.Set(MouseControl::Delta, {slow * 1.01f, 0});
    RunFrames(1);
    EXPECT_TRUE(input->UsingKeyboard());
    EXPECT_FALSE(devices.IsCursorLocked());
}

TEST_F(InputManagerTest, TheSelectionComesWithTheGamepadAndWithKeys) {
    Object& menu = Object::Create("menu", &canvas.Owner());
    auto& first = Place<Button>("first", {100, 300}, {100, 100}, &menu);
    auto& second = Place<Button>("second", {100, 100}, {100, 100}, &menu);
    EventCounter clicks;
    first.OnClick.Subscribe(&clicks, &EventCounter::Nothing);
    // The list names the controls to select, in order of preference.
    input->PushSelectionRoot(menu, {&first, &second});
    PressAndRelease(MouseControl::Left);
    EXPECT_EQ(events.Selected(), nullptr) << "a mouse needs none";

    // Either key only brings the selection back to the first button, and the click after it puts
    // the mouse in hand again for the next round.
    for (Key key : {Key::Down, Key::Enter}) {
        PressAndRelease(key);
        EXPECT_EQ(events.Selected(), &first.Owner());
        PressAndRelease(MouseControl::Left);
        RunFrames(1);
    }
    PressAndRelease(GamepadControl::South);
    EXPECT_EQ(events.Selected(), &first.Owner());
    // The count covers the Enter in the loop as well as South: a press that makes the selection
    // appear must not also activate it.
    EXPECT_EQ(clicks.count, 0) << "pressed before the player could see it";
    PressAndRelease(GamepadControl::South);
    EXPECT_EQ(clicks.count, 1);

    // Down leads to the second button because y grows upwards: it lies at 100, the first at 300.
    // The pad is not let go before the click below, and the selection still has to vanish.
    devices.Set(GamepadControl::Dpad, {0, -1});
    RunFrames(1);
    EXPECT_EQ(events.Selected(), &second.Owner());
    PressAndRelease(MouseControl::Left);
    RunFrames(1);
    EXPECT_EQ(events.Selected(), nullptr) << "the mouse is in hand again";
}

TEST_F(InputManagerTest, TheFirstPressCanActivateAnObviousChoice) {
    Object& menu = Object::Create("menu", &canvas.Owner());
    auto& first = Place<Button>("first", {100, 300}, {100, 100}, &menu);
    auto& second = Place<Button>("second", {100, 100}, {100, 100}, &menu);
    EventCounter clicks;
    second.OnClick.Subscribe(&clicks, &EventCounter::Nothing);
    // With the first button out of use, the second is the one choice left from the list.
    first.SetInteractable(false);
    // The last argument lets a press that brings the selection back activate it at once, unlike in
    // the test above.
    input->PushSelectionRoot(menu, {&first, &second}, true);
    int expected = 0;
    for (Control control : {Control(Key::Enter), Control(GamepadControl::South)}) {
        // The click takes the selection away, so that the next press has to find it anew.
        PressAndRelease(MouseControl::Left);
        PressAndRelease(control);
        EXPECT_EQ(clicks.count, ++expected);
    }
    // This button is in the menu but not in the list, and nobody counts its clicks. If Enter went
    // to it, the count would fall short.
    auto& quit = Place<Button>("quit", {300, 300}, {100, 100}, &menu);
    events.Select(&quit.Owner());
    RunFrames(1);
    PressAndRelease(MouseControl::Left);
    PressAndRelease(Key::Enter);
    EXPECT_EQ(clicks.count, ++expected) << "not what was selected before the mouse was used";

    Object& above = Object::Create("above", &canvas.Owner());
    auto& answer = Place<Button>("answer", {300, 100}, {100, 100}, &above);
    answer.OnClick.Subscribe(&clicks, &EventCounter::Nothing);
    // The lower menu is closed off as it would be under a dialog. The new root is pushed without
    // the last argument, so Enter may select the answer but not click it; its clicks go to the
    // same counter and would show.
    menu.Add<CanvasGroup>().SetInteractable(false);
    PressAndRelease(MouseControl::Left);
    input->PushSelectionRoot(above, {&answer});
    PressAndRelease(Key::Enter);
    EXPECT_EQ(clicks.count, expected) << "another menu is on top, where he has to look first";
}

/// Whatever device the player switches to, at most one control is highlighted.
TEST_F(InputManagerTest, MouseAndKeysNeverMarkTwoControls) {
    Object& menu = Object::Create("menu", &canvas.Owner());
    auto& first = Place<Button>("first", {100, 300}, {100, 100}, &menu);
    auto& second = Place<Button>("second", {100, 100}, {100, 100}, &menu);
    // Both states are compared together, so a second marked button can't go unnoticed.
    auto marks = [&] { return std::pair(first.State(), second.State()); };
    using enum SelectionState;
    // Only the second button is offered to the keys, while the mouse rests on the first. Each
    // device thus has its own button to mark.
    input->PushSelectionRoot(menu, {&second});
    devices.MoveMouse({100, 300});
    RunFrames(1);
    EXPECT_EQ(marks(), std::pair(Highlighted, Normal));
    for (Control key :
         {Control(Key::Down), Control(Key::Enter), Control(Key::Escape), Control(GamepadControl::Start)}) {
        PressAndRelease(key);
        RunFrames(1);
        EXPECT_EQ(marks(), std::pair(Normal, Selected)) << "the mouse only rests there";
        // From the second round on, the mouse is already at 101, and the delta alone tells that it
        // moved.
        devices.MoveMouse({101, 300});
        devices.Set(MouseControl::Delta, {1, 0});
        RunFrames(2);
        EXPECT_EQ(marks(), std::pair(Highlighted, Normal));
    }
    // After a key the cursor can still be seen, so a click where it rests counts at once and goes
    // to the button beneath it.
    PressAndRelease(Key::Down);
    devices.Press(MouseControl::Left);
    RunFrames(1);
    EXPECT_EQ(first.State(), Pressed) << "also when the mouse hasn't moved since";
    devices.Release(MouseControl::Left);

    // A gamepad press locks the cursor. The same click at the same place must therefore not reach
    // the first button.
    PressAndRelease(GamepadControl::Start);
    devices.Set(GamepadControl::Dpad, {0, -1});
    RunFrames(1);
    devices.Press(MouseControl::Left);
    RunFrames(1);
    EXPECT_EQ(first.State(), Normal) << "pressed before the player could see the cursor";
}

TEST_F(InputManagerTest, EachMenuFindsItsSelectionAgain) {
    // The gamepad has to be in hand first, since a mouse needs no selection.
    PressAndRelease(GamepadControl::South);
    Object& below = Object::Create("below", &canvas.Owner());
    Object& above = Object::Create("above", &canvas.Owner());
    auto& a = Place<Button>("a", {100, 300}, {100, 100}, &below);
    auto& b = Place<Button>("b", {100, 100}, {100, 100}, &below);
    auto& c = Place<Button>("c", {300, 100}, {100, 100}, &above);
    input->PushSelectionRoot(below, {&a, &b});
    // The player leaves the preferred a for b. The frame after it lets the manager see this, so
    // that b can be found again later.
    events.Select(&b.Owner());
    RunFrames(1);

    below.Add<CanvasGroup>().SetInteractable(false);
    input->PushSelectionRoot(above, {&c});
    EXPECT_EQ(events.Selected(), &c.Owner());
    // Losing its only control must not send the selection to the menu below, although b was
    // selected there.
    c.SetInteractable(false);
    RunFrames(1);
    EXPECT_EQ(events.Selected(), &c.Owner()) << "there is nothing better in this menu";

    // The lower menu gets b back, not the a that heads its list. Only when b is destroyed does the
    // list decide again.
    input->PopSelectionRoot(above);
    below.Get<CanvasGroup>()->SetInteractable(true);
    RunFrames(1);
    EXPECT_EQ(events.Selected(), &b.Owner());
    b.Owner().Destroy();
    RunFrames(2);
    EXPECT_EQ(events.Selected(), &a.Owner());
}

TEST_F(InputManagerTest, AMenuThatWasDestroyedDoesNotKeepTheSelection) {
    PressAndRelease(GamepadControl::South);
    Object& below = Object::Create("below", &canvas.Owner());
    Object& above = Object::Create("above", &canvas.Owner());
    auto& a = Place<Button>("a", {100, 300}, {100, 100}, &below);
    auto& b = Place<Button>("b", {100, 100}, {100, 100}, &above);
    input->PushSelectionRoot(below, {&a});
    input->PushSelectionRoot(above, {&b});
    // Pushing a root twice is refused with an error, and the new list is ignored: b stays
    // selected, not a.
    input->PushSelectionRoot(above, {&a});
    EXPECT_EQ(TakeErrors(), "Selection root 'above' already registered.\n");
    EXPECT_EQ(events.Selected(), &b.Owner());
    // The menu goes without PopSelectionRoot being called, so the manager has to notice by itself
    // that this root is gone and return to the one below.
    above.Destroy();
    RunFrames(2);
    EXPECT_EQ(events.Selected(), &a.Owner());
}

/// Handles "back" itself by closing its menu.
class OwnCancel : public Selectable, public CancelHandler {
public:
    // The two flags are independent, so a control can close its menu without telling the manager.
    // Closing needs a menu on the stack and the menus pointer set.
    void OnCancel() override {
        if (says) InputManager::Main()->SetCancelHandled();
        if (closes) menus->open.pop_back();
    }
    bool says = false;
    bool closes = false;
    FakeMenuStack* menus = nullptr;

private:
    BOOST_DESCRIBE_CLASS(OwnCancel, (Selectable), (), (), ())
};
REGISTER_COMPONENT(OwnCancel)

TEST_F(InputManagerTest, CancelClosesTheTopMenuUnlessAControlHasHandledIt) {
    auto& control = Place<OwnCancel>("control", {100, 100});
    control.menus = &menus;
    input->PushSelectionRoot(canvas.Owner());
    // In each case three menus are open, and the last field names those that remain. The hard case
    // is the last one: the control closes "three" but doesn't say so. The manager must see that
    // the top has changed and not close "two" as well.
    const struct {
        bool says, closes;
        const char* left;
    } cases[] = {{false, false, "one two"},
                 {true, false, "one two three"},
                 {true, true, "one two"},
                 {false, true, "one two"}};
    for (const auto& one : cases) {
        menus.open.clear();
        for (const char* name : {"one", "two", "three"})
            menus.Open(name);
        control.says = one.says;
        control.closes = one.closes;
        events.Select(&control.Owner());
        PressAndRelease(GamepadControl::East);
        // The added frames leave time for a close that comes late, and would show one too many.
        RunFrames(2);
        EXPECT_EQ(menus.Names(), one.left) << one.says << one.closes;
    }
}

TEST_F(InputManagerTest, TheMenuButtonClosesOrOpensAMenu) {
    PressAndRelease(Key::Escape);
    EXPECT_EQ(menus.Names(), "main");
    PressAndRelease(GamepadControl::Start);
    EXPECT_EQ(menus.Names(), "");
    // A menu that can't be closed but doesn't lock lets the main menu open above it.
    menus.Open("comic", false);
    PressAndRelease(Key::Escape);
    EXPECT_EQ(menus.Names(), "comic main");
    // A locking menu stops both ways: it is neither closed nor covered by another.
    menus.Open("loading", false, true);
    for (Control key : {Control(Key::Escape), Control(GamepadControl::East)}) {
        PressAndRelease(key);
        RunFrames(2);
        EXPECT_EQ(menus.Names(), "comic main loading");
    }
}

/// The player's settings, as the game finds them when it starts.
class InputSettingsTest : public InputTest {
protected:
    // The manager starts with the keeper's settings, so what a test later sets through
    // UserSettings counts for it too.
    InputSettingsTest() {
        input->Start(SettingsKeeper::Current().Load());
        RunFrames(1);
        TakeErrors();  // there is no storage in tests
    }
};

TEST_F(InputManagerTest, TheSettingsDecideTheInputTypeUntilADeviceIsUsed) {
    GameUserSettings settings;
    settings.SetRumbleStrength(0.3f);
    auto& keeper = SettingsKeeper::Current();
    // The keeper is told directly that settings have come, so no storage is needed. The rumble
    // strength is taken over even when the input type is left open.
    keeper.OnLoaded(settings);
    EXPECT_EQ(input->CurrentInputType(), InputType::Undefined) << "he has not chosen";
    EXPECT_EQ(Rumbler::Current().strength, 0.3f);
    settings.SetPreferredInputType(InputType::Gamepad);
    keeper.OnLoaded(settings);
    EXPECT_EQ(input->CurrentInputType(), InputType::MouseAndKeyboard) << "there is no gamepad";
    // Now the wish for a gamepad could be met, but the type is no longer Undefined, and loading
    // settings again must not change it.
    devices.Connect(DeviceKind::Gamepad);
    RunFrames(1);
    keeper.OnLoaded(settings);
    EXPECT_EQ(input->CurrentInputType(), InputType::MouseAndKeyboard) << "he has something in hand";
}

TEST_F(InputSettingsTest, TheGameExplainsItselfForControlsThatAreThere) {
    // No preference stays Undefined, even with a gamepad there. A preferred type holds while its
    // device is connected. Otherwise a connected one takes its place: the gamepad before the mouse
    // in the third row, and touch before the keyboard on a phone in the fifth.
    const struct {
        InputType preferred;
        std::vector<DeviceKind> devices;
        bool isOnPhone;
        InputType expected;
    } cases[] = {
        {InputType::Undefined, {DeviceKind::Gamepad}, false, InputType::Undefined},
        {InputType::Touch, {DeviceKind::Touchscreen, DeviceKind::Gamepad}, false, InputType::Touch},
        {InputType::Touch, {DeviceKind::Gamepad, DeviceKind::Mouse}, false, InputType::Gamepad},
        {InputType::Gamepad, {DeviceKind::Mouse, DeviceKind::Keyboard}, false, InputType::MouseAndKeyboard},
        {InputType::Gamepad, {DeviceKind::Touchscreen, DeviceKind::Keyboard}, true, InputType::Touch},
        {InputType::Touch, {DeviceKind::Mouse}, false, InputType::MouseAndKeyboard},  // the closest match
    };
    for (const auto& one : cases) {
        SettingsKeeper::Current().UserSettings()->SetPreferredInputType(one.preferred);
        Rumbler::Current().SetCurrentPlatform(one.isOnPhone ? RumblePlatform::Android
                                                            : RumblePlatform::Desktop);
        for (DeviceKind kind : one.devices)
            devices.Connect(kind);
        // Devices that come or go are noticed in a frame, so one runs after connecting and one
        // after disconnecting. Without the second, a row could still see the devices of the row
        // before.
        RunFrames(1);
        // The pointer difference is the index of the row, which names the failing case.
        EXPECT_EQ(input->TutorialInputType(), one.expected) << &one - cases;
        for (DeviceKind kind : one.devices)
            devices.Disconnect(kind);
        RunFrames(1);
    }
}

/// A battle, or whatever else runs below the menus.
struct Battle : Tracked, IInputSubManager {
    // True means that the press is used up here, and the manager then leaves the menus alone.
    bool PerformMenuAction() override { return isBusy; }
    bool isBusy = true;
};

TEST_F(InputManagerTest, TheSubManagerHearsOfTheMenuButtonFirst) {
    Battle battle;
    input->SetSubManager(&battle);
    PressAndRelease(Key::Escape);
    EXPECT_EQ(menus.Names(), "");
    battle.isBusy = false;
    PressAndRelease(Key::Escape);
    EXPECT_EQ(menus.Names(), "main");
}

TEST_F(InputManagerTest, CheatsOpenOnlyWhereTheyMay) {
    // With no menu open nothing may happen: the names checked below would also show cheats opened
    // by this press.
    PressAndRelease(Key::F1);
    menus.Open("main");
    PressAndRelease(Key::F1);
    EXPECT_EQ(menus.Names(), "main") << "players have none";
    // The testing mode is what allows cheats. F1 then opens them above the main menu, and closes
    // them when they are on top.
    world.Part<Catalog>().Open(nullptr, GameMode::Testing);
    PressAndRelease(Key::F1);
    EXPECT_EQ(menus.Names(), "main cheats");
    PressAndRelease(Key::F1);
    EXPECT_EQ(menus.Names(), "main");
}

TEST_F(InputManagerTest, ADragBeginsAtTheSameDistanceOnEveryScreen) {
    // Both numbers fit a distance of about 0.13 inches: 96 * 0.13 = 12.48 gives 12, and 300 * 0.13
    // gives 39.
    EXPECT_EQ(events.dragThreshold, 12) << "unknown counts as 96 dots an inch";
    world.Part<Screen>().SetDotsPerInch(300);
    EXPECT_EQ(events.dragThreshold, 39);
}

TEST_F(InputManagerTest, ASecondManagerIsDestroyed) {
    // The Ref turns false once its object is destroyed, which shows that the newcomer goes and the
    // first manager stays.
    Ref second = &Make<InputManager>("second");
    EXPECT_EQ(InputManager::Main(), input.Get());
    RunFrames(1);
    EXPECT_EQ(TakeErrors(), "Multiple InputManager instances. ('second' and 'Input'.)\n");
    EXPECT_FALSE(second);
}

}  // namespace
}  // namespace quib
