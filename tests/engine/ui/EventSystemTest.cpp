/*
 * Checks which object gets a pointer or key event, and in what order. Small components write what
 * they hear into one log shared by all of them, so a test can compare the sequence across several
 * objects as a single string. Taking the log also empties it, so each comparison covers what
 * happened since the one before. The pointer's place and the selection carry over between steps,
 * which is why some sequences begin without "entered". Pointer 0 acts as a finger, while Click
 * without a number is the mouse.
 */
#include "engine/TestListener.h"
#include "engine/data/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/UiTest.h"

namespace engine {
namespace {

/// Logs the events it gets.
class Listener : public UiComponent,
                 public PointerEnterHandler,
                 public PointerExitHandler,
                 public PointerDownHandler,
                 public PointerUpHandler,
                 public PointerClickHandler,
                 public SelectHandler,
                 public DeselectHandler,
                 public SubmitHandler {
public:
    static std::string Take() { return std::exchange(trace, ""); }

    void OnPointerEnter(const PointerEvent&) override { Note("entered"); }
    void OnPointerExit(const PointerEvent&) override { Note("left"); }
    void OnPointerDown(const PointerEvent&) override { Note("down"); }
    void OnPointerUp(const PointerEvent&) override { Note("up"); }
    void OnPointerClick(const PointerEvent&) override { Note("clicked"); }
    void OnSelect() override { Note("selected"); }
    void OnDeselect() override { Note("deselected"); }
    void OnSubmit() override { Note("submitted"); }

private:
    void Note(const char* what) { trace += (trace.empty() ? "" : ", ") + Owner().Name() + " " + what; }

    // Shared by the listeners, so that "one deselected" and "other selected" appear in the order
    // they happened.
    static inline std::string trace;

    BOOST_DESCRIBE_CLASS(Listener, (UiComponent), (), (), ())
};
REGISTER_COMPONENT(Listener)

/// Handles drags, and nothing else.
class Draggable : public UiComponent, public DragHandler {
public:
    void OnDragged(const PointerEvent& event) override { dragged += event.moved; }

    glm::vec2 dragged{0};

    BOOST_DESCRIBE_CLASS(Draggable, (UiComponent), (), (), ())
};
REGISTER_COMPONENT(Draggable)

class EventSystemTest : public UiTest {
protected:
    // The log is static and outlives the test, so what this one left unread is dropped here and
    // not found by the next.
    ~EventSystemTest() override { Listener::Take(); }
};

TEST_F(EventSystemTest, AClickGoesToTheTopmostThingOrTheNearestAboveItInTheTree) {
    Place<Listener>("below", {200, 200});
    auto& top = Place<Listener>("top", {250, 200});
    // The label handles no events itself, so a hit on it goes up to its parent.
    Place<UiGraphic>("label", {50, 50}, {60, 20}, &top.Owner());

    Click({240, 200});
    EXPECT_EQ(Listener::Take(), "top entered, top down, top up, top clicked");
    Click({180, 200});
    EXPECT_EQ(Listener::Take(), "top left, below entered, below down, below up, below clicked");
    // Later siblings lie on top, so as the first child this one sinks beneath "below". The pointer
    // was already over that one, hence no second "entered".
    top.Owner().SetSiblingIndex(0);
    Click({240, 200});
    EXPECT_EQ(Listener::Take(), "below down, below up, below clicked") << "now that one lies on top";
}

TEST_F(EventSystemTest, ACanvasInFrontGetsThePointerFirst) {
    Place<Listener>("menu", {200, 200});
    auto& other = Object::Create("other").Add<Canvas>();
    auto& hud = Place<Listener>("hud", {200, 200}, {100, 100}, &other.Owner());
    canvas.SetSortingOrder(1);
    Click({200, 200});
    EXPECT_EQ(Listener::Take(), "menu entered, menu down, menu up, menu clicked");
    canvas.SetSortingOrder(-1);
    Click({200, 200});
    EXPECT_EQ(Listener::Take(), "menu left, hud entered, hud down, hud up, hud clicked");
    hud.Owner().SetActive(false);
    Click({200, 200});
    // An object that was switched off isn't told that the pointer left it, so the sequence starts
    // with the menu.
    EXPECT_EQ(Listener::Take(), "menu entered, menu down, menu up, menu clicked");
}

TEST_F(EventSystemTest, LeavingWhileItIsPressedIsToldAndMakesNoClick) {
    Place<Listener>("one", {200, 200});
    events.MovePointer(0, {200, 200});
    events.Press(0);
    events.MovePointer(0, {400, 200});
    EXPECT_EQ(Listener::Take(), "one entered, one down, one left");
    // The release goes to the object that was pressed, wherever the pointer is by then, but it is
    // a click only if the pointer is still over it.
    events.Release(0);
    EXPECT_EQ(Listener::Take(), "one up");
}

TEST_F(EventSystemTest, AFingerIsOverNothingOnceItIsLifted) {
    Place<Listener>("one", {200, 200});
    Click({200, 200}, 0);
    // Lifting a finger ends its hover, after the click. A mouse stays where it is and gets no
    // "left" here.
    EXPECT_EQ(Listener::Take(), "one entered, one down, one up, one clicked, one left");
}

TEST_F(EventSystemTest, ADragTakesThePointerFromThePressedControl) {
    auto& map = Place<Draggable>("map", {300, 300}, {400, 400});
    Place<Listener>("button", {200, 200}, {100, 100}, &map.Owner());
    events.MovePointer(0, {300, 300});
    events.Press(0);
    events.MovePointer(0, {310, 300});
    EXPECT_EQ(map.dragged, glm::vec2(0)) << "not farther than a finger trembles";
    EXPECT_EQ(Listener::Take(), "button entered, button down");
    events.MovePointer(0, {320, 300});
    // 20 pixels from the press are enough to start the drag. The button gets its "up" now, without
    // a click, and won't get another at the release.
    EXPECT_EQ(Listener::Take(), "button up");
    events.MovePointer(0, {325, 290});
    // The first 10 pixels are not made up for: 310 to 320 gives 10, and the last move adds (5,
    // -10).
    EXPECT_EQ(map.dragged, glm::vec2(15, -10));
    events.Release(0);
    EXPECT_EQ(Listener::Take(), "button left") << "no click";
}

TEST_F(EventSystemTest, TheOldSelectionIsToldBeforeTheNewOne) {
    auto& one = Place<Listener>("one", {200, 200});
    auto& other = Place<Listener>("other", {400, 200});
    events.Select(&one.Owner());
    // Selecting what is already selected tells nobody, so the log holds a single "one selected".
    events.Select(&one.Owner());
    events.Select(&other.Owner());
    events.Submit();
    EXPECT_EQ(Listener::Take(), "one selected, one deselected, other selected, other submitted");
    other.Owner().DestroyNow();
    EXPECT_EQ(events.Selected(), nullptr);
}

TEST_F(EventSystemTest, AGroupKeepsKeysFromTheSelectionButDoesNotChangeIt) {
    auto& group = canvas.Owner().Add<CanvasGroup>();
    auto& one = Place<Listener>("one", {200, 200});
    events.Select(&one.Owner());
    // The selection stays and no "deselected" is sent; the submit is just not passed on until the
    // group is usable again.
    group.SetInteractable(false);
    events.Submit();
    EXPECT_EQ(Listener::Take(), "one selected");
    EXPECT_EQ(events.Selected(), &one.Owner());
    group.SetInteractable(true);
    events.Submit();
    EXPECT_EQ(Listener::Take(), "one submitted");
}

TEST_F(EventSystemTest, AnInvisibleGroupCatchesPointersUnlessItLetsThemThrough) {
    Place<Listener>("below", {200, 200});
    auto& cover = Place<CanvasGroup>("cover", {200, 200});
    cover.SetAlpha(0);
    cover.SetInteractable(false);
    Click({200, 200});
    EXPECT_EQ(Listener::Take(), "");
    // Neither alpha 0 nor being unusable lets pointers through. Only SetBlocksPointers does.
    EXPECT_TRUE(events.Covers({200, 200}));
    cover.SetBlocksPointers(false);
    Click({200, 200});
    EXPECT_EQ(Listener::Take(), "below entered, below down, below up, below clicked");
}

TEST_F(EventSystemTest, AClickMayEndItsOwnMenu) {
    // The listener destroys the canvas, and the button with it, in the middle of handling the
    // release. A finger's hover still has to end after the click, so the event system must cope
    // with objects that are gone by then.
    const TestListener closer(Place<Button>("button", {200, 200}).OnClick,
                              [&] { canvas.Owner().DestroyNow(); });
    Click({200, 200}, 0);
    RunFrames(2);
    EXPECT_FALSE(events.Covers({200, 200}));
    EXPECT_EQ(events.Selected(), nullptr);
}

TEST_F(EventSystemTest, AFingerHitsSmallControlsBesideThem) {
    world.Part<Screen>().SetDotsPerInch(254);  // 9 mm are 90 pixels
    canvas.SetMinTouchTarget(9);
    // The panel's lower left corner is at (0, 0), so the places of its children are also places on
    // the canvas.
    auto& panel = Place<UiGraphic>("panel", {300, 300}, {600, 600});
    auto& small = Place<Button>("small", {300, 300}, {20, 20}, &panel.Owner());
    auto& large = Place<Button>("large", {400, 300}, {140, 100}, &panel.Owner());
    EventCounter ofSmall, ofLarge;
    small.OnClick.Subscribe(&ofSmall, &EventCounter::Nothing);
    large.OnClick.Subscribe(&ofLarge, &EventCounter::Nothing);

    // The small button counts as 90 pixels wide for a finger, from 255 to 345, so 270 hits it. The
    // mouse needs the real 290 to 310.
    Click({270, 270}, 0);
    EXPECT_EQ(ofSmall.count, 1);
    Click({270, 270});
    EXPECT_EQ(ofSmall.count, 1) << "a mouse is exact";
    // 335 lies in the widened area of the small button but really on the large one, which begins
    // at 330.
    Click({335, 300}, 0);
    EXPECT_EQ(ofLarge.count, 1) << "what is really hit comes first";
    // 5 pixels beyond the widened area, so the count stays at 1.
    Click({250, 300}, 0);
    EXPECT_EQ(ofSmall.count, 1);
}

}  // namespace
}  // namespace engine
