/*
 * Plays the same ways through the menus with one kind of device at a time. Use hides the
 * difference: mouse and finger act at the centre of the named object, while keyboard and gamepad
 * first walk the selection there and then confirm. All input goes through Devices, and frames run
 * after every change so that the game can notice it before the next one. The tests check the top
 * menu and the loaded scene after each step.
 */
#include <glm/common.hpp>

#include "app/WholeGameTest.h"
#include "engine/drawing/Screen.h"
#include "engine/input/Devices.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/UiRect.h"
#include "input/InputManager.h"
#include "ui/menus/MenuManager.h"

namespace quib {
namespace {

enum class Hand { Mouse, Finger, Keyboard, Gamepad };

class DevicesInHandTest : public WholeGameTest {
protected:
    Devices& InputDevices() { return run->world.Part<Devices>(); }
    Object* Selected() { return run->world.Part<EventSystem>().Selected(); }

    // Press and release lie two frames apart, because both in the same frame could go unnoticed.
    void Tap(Control control) {
        InputDevices().Press(control);
        run->RunFrames(2);
        InputDevices().Release(control);
        run->RunFrames(2);
    }

    static glm::vec2 PlaceOf(Object& object) { return UiRect::Of(object).Bounds().Center(); }

    /// Moves the selection there, as somebody does who sees the screen.
    void Select(Hand hand, Object& wanted) {
        std::string way;
        // Twelve moves at most, so a menu without a way to the goal fails with the list of visited
        // objects instead of looping for ever.
        for (int i = 0; i < 12 && Selected() != &wanted; ++i) {
            Object* before = Selected();
            way += " > " + (before ? before->Name() : "none");
            // With nothing selected there is no direction to work out, so the first move goes down
            // just to get a selection.
            const glm::vec2 ahead = before ? PlaceOf(wanted) - PlaceOf(*before) : glm::vec2(0, -1);
            // Height comes first while it differs by more than 50: a goal 200 to the left and 80
            // below is approached downwards, then sideways.
            const bool isUpright = std::abs(ahead.y) > 50 || !before;
            Move(hand, isUpright ? glm::vec2(0, ahead.y) : glm::vec2(ahead.x, 0));
            // A selection that moved against the wanted direction has wrapped around. With ahead.y
            // at -80 and a jump of +300 the product is negative, and a sideways move is tried
            // next.
            const bool isBackAtOtherEnd =
                before && isUpright && (PlaceOf(*Selected()).y - PlaceOf(*before).y) * ahead.y < 0;
            if (Selected() == before || isBackAtOtherEnd)
                Move(hand, isUpright ? glm::vec2(ahead.x, 0) : glm::vec2(0, ahead.y));
        }
        EXPECT_EQ(Selected(), &wanted) << "no way to " << wanted.Path() << ":" << way;
    }
    // Callers set one axis only. For the keyboard the vertical one wins if both are given, and a
    // zero vector would count as Right.
    void Move(Hand hand, glm::vec2 ahead) {
        if (hand == Hand::Keyboard)
            return Tap(ahead.y < 0   ? Key::Down
                       : ahead.y > 0 ? Key::Up
                       : ahead.x < 0 ? Key::Left
                                     : Key::Right);
        // Only the sign is used, so (0, -80) becomes (0, -1). The return to zero afterwards makes
        // the next move a new push.
        InputDevices().Set(GamepadControl::Dpad, glm::sign(ahead));
        run->RunFrames(2);
        InputDevices().Set(GamepadControl::Dpad, {0, 0});
        run->RunFrames(2);
    }

    // A missing object ends only this method, since ASSERT_TRUE returns from the function it
    // stands in; the calling test goes on.
    void Use(Hand hand, const std::string& name) {
        Object* wanted = run->world.scenes.FindObject(name);
        ASSERT_TRUE(wanted) << name;
        const glm::vec2 place = PlaceOf(*wanted);
        switch (hand) {
            case Hand::Mouse:
                InputDevices().MoveMouse(place);
                run->RunFrames(2);
                return Tap(MouseControl::Left);
            case Hand::Finger:
                InputDevices().FingerDown(0, place);
                run->RunFrames(2);
                InputDevices().FingerUp(0, place);
                return run->RunFrames(2);
            default:
                Select(hand, *wanted);
                Tap(hand == Hand::Keyboard ? Control(Key::Enter) : Control(GamepadControl::South));
        }
    }
    /// During the player's turn.
    void OpenMainMenu(Hand hand) {
        if (hand == Hand::Keyboard)
            Tap(Key::Escape);
        else if (hand == Hand::Gamepad)
            Tap(GamepadControl::Start);
        else
            Use(hand, "Main menu");
    }
    MenuId Top() { return MenuManager::Instance()->TopMenuId(); }
};

TEST_F(DevicesInHandTest, EachDeviceAloneLeadsFromTheTitleThroughTheGameAndOut) {
    for (Hand hand : {Hand::Mouse, Hand::Finger, Hand::Keyboard, Hand::Gamepad}) {
        SCOPED_TRACE(int(hand));
        // Every device starts without the files of the one before, so "New game" can't meet an
        // older save.
        std::filesystem::remove_all(home);
        StartGame();
        ASSERT_GT(WaitFor("scenes/title.json"), 0);
        Use(hand, "Main menu");
        EXPECT_EQ(Top(), MenuId::Main);
        run->RunFrames(30);
        // Objects are found by their names and not by the text they show, so the English names
        // below still work after the change of language.
        Use(hand, "ja");
        Use(hand, "Close");
        EXPECT_EQ(Top(), MenuId::None);
        run->RunFrames(30);
        Use(hand, "New game");
        ASSERT_GT(WaitFor("levels/tutorial-1.json"), 0);
        run->RunFrames(30);
        // In battle, keys move the heroes; the menu has a key of its own.
        if (hand == Hand::Keyboard || hand == Hand::Gamepad) Move(hand, {0, -1});
        EXPECT_FALSE(Selected()) << "confirming a turn would press it";
        OpenMainMenu(hand);
        EXPECT_EQ(Top(), MenuId::Main);
        run->RunFrames(30);
        Use(hand, "Resume");
        EXPECT_EQ(Top(), MenuId::None);
        run->RunFrames(30);
        WinTutorial();
        ASSERT_GT(WaitFor("scenes/bedroom.json"), 0);
        OpenMainMenu(hand);
        run->RunFrames(30);
        Use(hand, "Title");
        ASSERT_GT(WaitFor("scenes/title.json"), 0);
        // Leads to the bedroom and not into the tutorial, which shows that the progress was saved.
        Use(hand, "Continue");
        ASSERT_GT(WaitFor("scenes/bedroom.json"), 0);
        OpenMainMenu(hand);
        run->RunFrames(30);
        Use(hand, "Title");
        ASSERT_GT(WaitFor("scenes/title.json"), 0);
        Use(hand, "Quit");
        EXPECT_TRUE(run->world.Part<Application>().IsQuitting());
        EndGame();
    }
}

TEST_F(DevicesInHandTest, EachDeviceCanCloseTheQuestionForTheControls) {
    StartGame();
    ASSERT_GT(WaitFor("scenes/title.json"), 0);
    // With all four kinds connected, "New game" asks which controls to use. In the test above it
    // goes straight into the level.
    for (DeviceKind kind :
         {DeviceKind::Mouse, DeviceKind::Touchscreen, DeviceKind::Keyboard, DeviceKind::Gamepad})
        InputDevices().Connect(kind);
    for (Hand hand : {Hand::Mouse, Hand::Finger, Hand::Keyboard, Hand::Gamepad}) {
        SCOPED_TRACE(int(hand));
        Use(hand, "New game");
        EXPECT_EQ(Top(), MenuId::InputTypeSelection);
        run->RunFrames(30);
        // Closing the question must leave the title as it was, because the next device starts from
        // there with the same button.
        Use(hand, "Close");
        EXPECT_EQ(Top(), MenuId::None);
        run->RunFrames(30);
    }
    Use(Hand::Gamepad, "New game");
    run->RunFrames(30);
    Use(Hand::Gamepad, "Gamepad");
    ASSERT_GT(WaitFor("levels/tutorial-1.json"), 0);
    EXPECT_EQ(InputManager::Main()->TutorialInputType(), InputType::Gamepad);
    EndGame();
}

}  // namespace
}  // namespace quib
