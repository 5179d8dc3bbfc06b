/*
 * Tests buttons by sending pointer and key events into a world with a canvas, and by checking
 * clicks, tints, looks and scroll positions. AddButton places a button where the Click calls aim,
 * fills its fields from JSON and counts its clicks. Further components join the button on its
 * object: Looks records the animation triggers it asks for, MenuButton turns a press into a menu
 * action, and a self-destroying one removes the object during a click.
 */
#include "ui/buttons/QuibButton.h"

#include "engine/FileTest.h"
#include "engine/data/Record.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/AnimationTriggers.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiTest.h"
#include "ui/buttons/ActivatableQuibButton.h"
#include "ui/menus/MenuButton.h"
#include "ui/menus/MenuTest.h"

namespace quib {
namespace {

/// Logs the looks that a button asks for.
class Looks : public Component, public AnimationTriggers {
public:
    void SetTrigger(std::string_view name) override { all += std::string(name) + " "; }
    void ResetTrigger(std::string_view) override {}
    // Empties the log, so each check sees only the looks asked for since the last one.
    std::string Take() { return std::exchange(all, ""); }

private:
    std::string all;
    BOOST_DESCRIBE_CLASS(Looks, (Component), (), (), ())
};
REGISTER_COMPONENT(Looks)

class QuibButtonTest : public MenuTest {
protected:
    template <class Button>
    Button& AddButton(const std::string& fields = "{}") {
        auto& button = Place<Button>("button", {640, 360});
        FromJson(button, fields, "button");
        button.OnClick.Subscribe(&clicks, &EventCounter::Nothing);
        return button;
    }
    EventCounter clicks;
};

TEST_F(QuibButtonTest, ItFiresForTheMainButtonAndForKeys) {
    auto& button = AddButton<QuibButton>();
    // Isn't released before the click, so a held right button must not block the main one.
    events.Press(EventSystem::mouse, PointerButton::Right);
    Click({640, 360});
    EXPECT_EQ(clicks.count, 1);
    EXPECT_EQ(events.Selected(), nullptr);  // only keys select controls
    events.MovePointer(EventSystem::mouse, {640, 360});
    events.Press(EventSystem::mouse, PointerButton::Right);
    events.Release(EventSystem::mouse, PointerButton::Right);
    EXPECT_EQ(clicks.count, 1);

    events.Select(&button.Owner());
    events.Submit();
    EXPECT_EQ(clicks.count, 2);
    button.SetInteractable(false);
    events.Submit();
    Click({640, 360});
    EXPECT_EQ(clicks.count, 2);
}

TEST_F(QuibButtonTest, ASecondClickDoesntPressWhatTheFirstOneHasBroughtUp) {
    // At 160 dots per inch, the 40 pixels between the first click and the one at 680 are a quarter
    // of an inch, near enough to be ignored; the one at 200 counts. After another half second the
    // first place works again too.
    world.Part<Screen>().SetDotsPerInch(160);
    AddButton<QuibButton>();
    EventCounter others;
    const auto bringUp = [&](const char* name, glm::vec2 place) {
        Place<QuibButton>(name, place).OnClick.Subscribe(&others, &EventCounter::Nothing);
    };
    Click({640, 360});
    // Longer than the later pause of 0.2 + 0.5 seconds that is enough to click again, so the time
    // must count from when the new buttons appear, not from the first click.
    RunSeconds(1);  // such as while a scene is loaded
    bringUp("on top", {640, 360});
    bringUp("elsewhere", {200, 360});
    RunSeconds(0.2);
    Click({680, 360});
    EXPECT_EQ(others.count, 0);
    Click({200, 360});
    EXPECT_EQ(others.count, 1);
    RunSeconds(0.5);
    Click({640, 360});
    EXPECT_EQ(others.count, 2);
    EXPECT_EQ(clicks.count, 1);
}

TEST_F(QuibButtonTest, ALockedButtonCanBeSeenAndDoesNothing) {
    auto& button = AddButton<QuibButton>();
    events.Select(&button.Owner());
    button.SetLocked(true);
    EXPECT_EQ(events.Selected(), nullptr);
    events.Select(&button.Owner());
    events.Submit();
    Click({640, 360});
    EXPECT_EQ(clicks.count, 0);
    button.SetLocked(false);
    Click({640, 360});
    EXPECT_EQ(clicks.count, 1);
}

TEST_F(QuibButtonTest, TheMostImportantLookShows) {
    auto& button = AddButton<ActivatableQuibButton>(R"({"transition": "Animation"})");
    auto& looks = button.Owner().Add<Looks>();
    // The look follows from the whole combination of states. With Active set, Hidden shows
    // together with a lock or a selection, but without either of them Active shows instead, which
    // is why unlocking the hidden button brings up Active.
    button.SetLocked(true);
    EXPECT_EQ(looks.Take(), "Locked ");
    button.SetActive(true);
    EXPECT_EQ(looks.Take(), "Locked ");
    button.SetHidden(true);
    EXPECT_EQ(looks.Take(), "Hidden ");
    button.SetLocked(false);
    EXPECT_EQ(looks.Take(), "Active ");
    events.Select(&button.Owner());
    EXPECT_EQ(looks.Take(), "Hidden ");
    button.SetHidden(false);
    EXPECT_EQ(looks.Take(), "Selected ");
    // The short look is followed by the lasting one, and it doesn't count as a click.
    button.TriggerPerformed();
    EXPECT_EQ(looks.Take(), "Performed Selected ");
    EXPECT_EQ(clicks.count, 0);
}

TEST_F(QuibButtonTest, TheFlashAlsoEndsWhileTheGameIsPaused) {
    auto& button = AddButton<QuibButton>();
    world.time.SetScale(0);
    UiGraphic& graphic = *button.Graphic();
    events.MovePointer(EventSystem::mouse, {640, 360});
    // Lets the hover tint settle first, since that is the value to which the flash must return.
    RunSeconds(0.2);
    const Color before = graphic.Tint();
    Click({640, 360});
    RunSeconds(0.08);
    EXPECT_LT(graphic.Tint().r, before.r);
    RunSeconds(0.3);
    EXPECT_EQ(graphic.Tint().r, before.r);
}

class ButtonLabelTest : public FileTest {};

TEST_F(ButtonLabelTest, ItsKeyShowsWhileItIsSelectedOrAlways) {
    Write("scene.json", R"([{"name": "button",
        "components": [{"class": "QuibButton", "inputLabel": "button/key"}], "children": [{"name": "key"}]}])");
    world.scenes.Load("scene.json");
    RunFrames(2);
    auto& button = *world.scenes.FindFirst<QuibButton>();
    const Object& label = *button.Owner().Find("key");
    EXPECT_FALSE(label.IsActive());
    world.Part<EventSystem>().Select(&button.Owner());
    EXPECT_TRUE(label.IsActive());
    button.SetLocked(true);
    EXPECT_FALSE(label.IsActive());
    // Locking has dropped the selection, so the label comes back only because of this field. A
    // button that isn't interactable hides it all the same.
    FromJson(button, R"({"alwaysShowInputLabel": true})", "button");
    button.SetLocked(false);
    EXPECT_TRUE(label.IsActive());
    button.SetInteractable(false);
    EXPECT_FALSE(label.IsActive());
}

/// A press counts even if it destroys the button.
class SelfDestroyingButton : public UIButtonBase {
protected:
    void OnClick() override { Owner().DestroyNow(); }
    BOOST_DESCRIBE_CLASS(SelfDestroyingButton, (UIButtonBase), (), (), ())
};
REGISTER_COMPONENT(SelfDestroyingButton)

TEST_F(QuibButtonTest, AButtonMayEndItselfInItsClick) {
    // Both button components get the same click. The object is gone after it, so the second click
    // hits nothing, and this reference must not be used again.
    Object& object = AddButton<QuibButton>().Owner();
    object.Add<SelfDestroyingButton>();
    Click({640, 360});
    Click({640, 360});
    RunFrames(10);
    EXPECT_EQ(clicks.count, 1);
    EXPECT_EQ(canvas.Owner().Find("button"), nullptr);
}

TEST_F(QuibButtonTest, ASelectedButtonComesToTheMiddleOfItsList) {
    auto& view = Place<ScrollView>("list", {640, 360}, {200, 200});
    Object& content = Object::Create("content", &view.Owner());
    auto& contentRect = content.Add<UiRect>();
    contentRect.SetPlace(UiPlace::TopEdge);
    contentRect.SetSizeDelta({0, 1000});
    auto place = [&](float fromTop) -> QuibButton& {
        auto& button = Place<QuibButton>("item", {100, 1000 - fromTop}, {100, 100}, &content);
        FromJson(button, R"({"scrollOnSelection": true})", "item");
        return button;
    };
    // The list shows 200 of 1000 units, so 800 can be scrolled. Centering 500 means scrolling by
    // 500 - 100 = 400, which is half. Centering 50 would mean -50, so the position ends at the
    // top, which is 1.
    QuibButton &top = place(50), &middle = place(500);
    middle.ScrollToCenter(0);
    EXPECT_NEAR(view.NormalizedPosition().y, 0.5f, 0.001f);
    events.Select(&top.Owner());
    RunSeconds(0.05);
    EXPECT_LT(view.NormalizedPosition().y, 1);
    RunSeconds(0.2);
    EXPECT_EQ(view.NormalizedPosition().y, 1);

    contentRect.SetSizeDelta({0, 200});  // nothing left to scroll
    // The range to scroll is now 200 - 200 = 0, and the position must still be a valid number.
    middle.ScrollToCenter(0);
    EXPECT_EQ(view.NormalizedPosition().y, 1);
}

TEST_F(QuibButtonTest, AMenuButtonAsksAsThePlayerDoes) {
    MakeMenu(MenuId::Bingo);
    MakeMenu(MenuId::Loading, R"("closable": false)");
    auto& button = AddButton<QuibButton>();
    // Adds an action, presses the button and removes the action again, so that each call tries
    // just one. Without an action field it opens the menu.
    auto act = [&](const std::string& fields) {
        auto& action =
            button.Owner().Add<MenuButton>([&](MenuButton& made) { FromJson(made, fields, "menu button"); });
        button.Press();
        action.DestroyNow();
        return manager.TopMenuId();
    };
    EXPECT_EQ(act(R"({"menuId": "Bingo"})"), MenuId::Bingo);
    EXPECT_EQ(act(R"({"menuId": "Bingo", "action": "Close"})"), MenuId::None);
    manager.Open(MenuId::Loading);
    EXPECT_EQ(act(R"({"menuId": "Loading", "action": "Close"})"), MenuId::Loading);
    EXPECT_EQ(TakeErrors(), "Cannot close Loading, menu not closable.\n");
    EXPECT_EQ(act(R"({"menuId": "Loading", "action": "ForceClose"})"), MenuId::None);

    button.Owner().Add<MenuButton>(
        [&](MenuButton& made) { FromJson(made, R"({"menuId": "Comic", "hideIfMenuMissing": true})", ""); });
    // Comic was never made, so the button is switched off while its object stays active.
    EXPECT_FALSE(button.IsEnabled());
    EXPECT_TRUE(button.Owner().IsActive());
}

}  // namespace
}  // namespace quib
