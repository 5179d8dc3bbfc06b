/*
 * Drives buttons, toggles and sliders through the event system and checks their state, their looks
 * and the events they send. Pointer moves, presses, key moves and submits go in through the shared
 * event system, which also holds the selection, so a step in a test builds on where the pointer
 * and the selection were left. Colors fade over time and need RunSeconds before they can be
 * compared, while states and values can be read at once. The last test binds a button's calls in a
 * file instead of in code.
 */
#include "engine/FileTest.h"
#include "engine/data/Describe.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/AnimationTriggers.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/UiTest.h"

namespace engine {
namespace {

/// Logs the triggers that are set.
class Animation : public Component, public AnimationTriggers {
public:
    void SetTrigger(std::string_view name) override { triggers += std::string(name) + " "; }
    // Resets stay out of the log, so it holds just the order in which triggers were set.
    void ResetTrigger(std::string_view) override {}

    std::string triggers;

    BOOST_DESCRIBE_CLASS(Animation, (Component), (), (), ())
};
REGISTER_COMPONENT(Animation)

class ControlsTest : public UiTest {
protected:
    EventCounter heard;
};

TEST_F(ControlsTest, AControlShowsItsState) {
    auto& group = canvas.Owner().Add<CanvasGroup>();
    auto& button = Place<Button>("button", {200, 200});
    EXPECT_EQ(button.State(), SelectionState::Normal);
    events.MovePointer(EventSystem::mouse, {200, 200});
    EXPECT_EQ(button.State(), SelectionState::Highlighted);
    events.Press(EventSystem::mouse);
    EXPECT_EQ(button.State(), SelectionState::Pressed);
    events.Release(EventSystem::mouse);
    // The pointer is still over the button, so being selected outranks being highlighted.
    EXPECT_EQ(button.State(), SelectionState::Selected);
    group.SetInteractable(false);
    // A group that is off makes the button unusable without showing it as disabled; that takes the
    // button's own switch, set next.
    EXPECT_EQ(button.State(), SelectionState::Normal) << "it isn't its own fault";
    button.SetInteractable(false);
    EXPECT_EQ(button.State(), SelectionState::Disabled);
    RunSeconds(0.2);
    EXPECT_EQ(button.Graphic()->Tint(), button.colors.disabled);
    button.SetInteractable(true);
    group.SetInteractable(true);
    // The selection outlasted both switches, so the button returns to Selected and not to Normal.
    EXPECT_EQ(button.State(), SelectionState::Selected);
}

TEST_F(ControlsTest, AnAnimationStartsOnceForEachState) {
    auto& button = Place<Button>("button", {200, 200});
    auto& animation = button.Owner().Add<Animation>();
    button.transition = Transition::Animation;
    for (glm::vec2 place : {glm::vec2(200, 200), glm::vec2(210, 200), glm::vec2(400, 200)})
        events.MovePointer(EventSystem::mouse, place);
    Click({200, 200});
    events.MovePointer(EventSystem::mouse, {400, 200});
    // Moving from 200 to 210 keeps the state and sets nothing. The click brings the pointer back,
    // hence the second "Highlighted", and leaving afterwards changes nothing because the button
    // stays selected.
    EXPECT_EQ(animation.triggers, "Highlighted Normal Highlighted Pressed Selected ");
}

TEST_F(ControlsTest, LooksFadeWhileTheGameIsPaused) {
    auto& button = Place<Button>("button", {200, 200});
    // With the game's time standing still, the fade has to run on real time. It starts from the
    // normal color, is partway at 0.04 seconds and done by 0.14.
    world.time.SetScale(0);
    button.SetInteractable(false);
    EXPECT_EQ(button.Graphic()->Tint(), button.colors.normal);
    RunSeconds(0.04);
    EXPECT_NEAR(button.Graphic()->Tint().a, 0.8f, 0.01f);
    RunSeconds(0.1);
    EXPECT_EQ(button.Graphic()->Tint(), button.colors.disabled);
}

TEST_F(ControlsTest, PressingOnlySelectsControlsThatKeysCanReach) {
    auto& one = Place<Button>("one", {200, 200});
    auto& other = Place<Button>("other", {400, 200});
    other.navigation.mode = NavigationMode::None;
    Click({200, 200});
    EXPECT_EQ(events.Selected(), &one.Owner());
    Click({400, 200});
    // Pressing a control that keys can't reach doesn't leave the old selection in place but clears
    // it.
    EXPECT_EQ(events.Selected(), nullptr) << "the player has turned to something else";
}

TEST_F(ControlsTest, KeysGoToTheNearestControlThatCanBeUsed) {
    // one   two
    // three four
    // five
    auto& one = Place<Button>("one", {100, 500});
    Place<Button>("two", {300, 500});
    auto& three = Place<Button>("three", {100, 350});
    Place<Button>("four", {300, 350});
    Place<Button>("five", {100, 200});
    // Wrapping is set on this button alone: the second Right finds nothing beyond "two" and stays
    // there, while the last Up goes from "one" around to "five" at the bottom.
    one.navigation.wrapAround = true;

    std::string way;
    events.Select(&one.Owner());
    for (auto direction : {MoveDirection::Right, MoveDirection::Right, MoveDirection::Down,
                           MoveDirection::Left, MoveDirection::Up, MoveDirection::Up}) {
        events.Move(direction);
        way += events.Selected()->Name() + " ";
    }
    EXPECT_EQ(way, "two two four three one five ");
    events.Select(&one.Owner());
    three.SetInteractable(false);
    events.Move(MoveDirection::Down);
    // With "three" out of use, the button straight below wins, though the middle of "four" is
    // closer: 250 away against 300.
    EXPECT_EQ(events.Selected()->Name(), "five");
}

TEST_F(ControlsTest, ExplicitNavigationGoesWhereItSaysAndNowhereElse) {
    auto& one = Place<Button>("one", {100, 500});
    auto& other = Place<Button>("other", {300, 300});
    Place<Button>("nearer", {100, 300});
    one.navigation.mode = NavigationMode::Explicit;
    one.navigation.down = &other;
    events.Select(&one.Owner());
    events.Move(MoveDirection::Right);
    // Explicit navigation has no link to the right, so the move is dropped. Down follows its link
    // to "other" although "nearer" lies straight below.
    EXPECT_EQ(events.Selected()->Name(), "one");
    events.Move(MoveDirection::Down);
    EXPECT_EQ(events.Selected()->Name(), "other");
}

TEST_F(ControlsTest, AButtonIsPressedByPointersAndKeysWhileItCanBeUsed) {
    auto& button = Place<Button>("button", {200, 200});
    button.OnClick.Subscribe(&heard, &EventCounter::Nothing);
    Click({200, 200});
    // The click has also selected the button, so the submit reaches it and makes the second call.
    events.Submit();
    EXPECT_EQ(heard.count, 2);
    events.Press(EventSystem::mouse, PointerButton::Right);
    events.Release(EventSystem::mouse, PointerButton::Right);
    EXPECT_EQ(heard.count, 2);
    button.SetInteractable(false);
    Click({200, 200});
    events.Submit();
    EXPECT_EQ(heard.count, 2);
}

TEST_F(ControlsTest, AToggleTellsOfRealChangesOnly) {
    auto& toggle = Place<Toggle>("toggle", {200, 200});
    toggle.OnChanged.Subscribe(&heard, &EventCounter::Bool);
    Click({200, 200});
    EXPECT_EQ(heard.last, 1);
    // The toggle is already on after the click, so this is no change. The next call does change it
    // but sends no event, which leaves the count at 1.
    toggle.SetOn(true);
    toggle.SetOnSilently(false);
    EXPECT_EQ(heard.count, 1);
    EXPECT_FALSE(toggle.IsOn());
}

class SliderTest : public ControlsTest {
protected:
    // The handle is created as a child of the slider, so the slider must be declared before it.
    // Both exist by the time this body connects them.
    SliderTest() {
        slider.OnChanged.Subscribe(&heard, &EventCounter::Float);
        slider.SetParts(nullptr, &handle.Owner());
    }

    Slider& slider = Place<Slider>("slider", {300, 200}, {200, 40});
    // Places count from the parent's lower left corner, so the handle's middle starts at (200,
    // 200), the left end of a track that runs to x = 400.
    UiGraphic& handle = Place<UiGraphic>("handle", {0, 20}, {40, 40}, &slider.Owner());
};

TEST_F(SliderTest, IsMovedWithAGamepadWithinItsRange) {
    slider.SetRange(0, 10);
    slider.SetValue(9.5f);
    events.Select(&slider.Owner());
    events.Move(MoveDirection::Right);
    // A step is 1 here, and 9.5 + 1 is cut off at 10. SetValue and this move make the two events;
    // the next move changes nothing and sends none.
    EXPECT_EQ(slider.Value(), 10);
    events.Move(MoveDirection::Right);
    EXPECT_EQ(heard.count, 2) << "it could go no farther";
    events.Move(MoveDirection::Left);
    EXPECT_EQ(heard.last, 9);
    // The slider uses moves to the left and right for its value, so they don't carry the selection
    // away.
    EXPECT_EQ(events.Selected(), &slider.Owner());
}

TEST_F(SliderTest, FollowsAPointerFromWhereItsHandleWasTaken) {
    events.MovePointer(0, {210, 200});  // 10 pixels off the handle's middle
    events.Press(0);
    EXPECT_EQ(slider.Value(), 0);
    events.MovePointer(0, {215, 200});
    // The 10 pixels between pointer and middle are kept: at 215 the middle is at 205, which is 5
    // of 200 pixels. No distance has to be covered first, unlike with a drag that begins on a
    // button.
    EXPECT_FLOAT_EQ(slider.Value(), 0.025f) << "it follows at once";
    events.MovePointer(0, {310, 200});
    EXPECT_FLOAT_EQ(slider.Value(), 0.5f);
    EXPECT_EQ(handle.Area().Bounds().Center().x, 300);
    events.MovePointer(0, {900, 600});
    EXPECT_EQ(slider.Value(), 1);
    events.Release(0);

    Click({250, 200}, 0);
    // The handle was left at the right end, so this press misses it and sets the value from the
    // place itself: 50 of 200 pixels.
    EXPECT_FLOAT_EQ(slider.Value(), 0.25f) << "beside the handle it jumps there";
}

class AuthoredTest : public FileTest {};

TEST_F(AuthoredTest, AFileSaysWhatAButtonDoes) {
    // Targets are paths that begin at the root object, and arguments are written as strings
    // whatever type the call takes. The unknown call is reported with the button's path, and the
    // two calls before it still take effect.
    Write("menu.json", R"([{"name": "Menu", "components": [{"class": "Canvas"}], "children": [
        {"name": "Sound", "components": [{"class": "Toggle"}]},
        {"name": "Hint"},
        {"name": "Button", "components": [{"class": "Button", "onClick": [
            {"target": "Menu/Hint", "call": "SetActive", "with": "false"},
            {"target": "Menu/Sound", "call": "SetOn", "with": "true"},
            {"target": "Menu/Hint", "call": "Explode"}]}]}]}])");
    world.scenes.Load("menu.json");
    RunFrames(1);
    Object& menu = *world.scenes.Find("menu.json")->Roots()[0];
    menu.Find("Button")->Get<Button>()->Press();
    EXPECT_FALSE(menu.Find("Hint")->IsActive());
    EXPECT_TRUE(menu.Find("Sound")->Get<Toggle>()->IsOn());
    EXPECT_EQ(TakeErrors(), "Menu/Button: Menu/Hint knows no call \"Explode\"\n");
}

}  // namespace
}  // namespace engine
