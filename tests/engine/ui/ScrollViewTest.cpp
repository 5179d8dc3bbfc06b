/*
 * Checks how a ScrollView moves its content by position, drag, glide, wheel and selection. The
 * view covers (100, 100) to (300, 400), so the 1000 high content can travel 700 units, from an
 * anchored y of 0 at its top to 700 at its lower end. Input goes straight into the EventSystem.
 * Frames run only where time has to pass, so a check with no frame before it also shows that the
 * change comes at once.
 */
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiTest.h"

namespace engine {
namespace {

/// A view of 200 x 300 at (100, 100), onto a list of ten buttons that is 1000 high. Button 0 is at the top.
class ScrollViewTest : public UiTest {
protected:
    // Middles count from the content's lower left corner. Button 3 is at 950 - 300 = 650, which is
    // 50 on the screen while the content's lower edge is at 400 - 1000 = -600.
    ScrollViewTest() {
        content.SetPlace(UiPlace::TopEdge);
        content.SetSizeDelta({0, 1000});
        for (int i = 0; i < 10; ++i) {
            buttons.push_back(
                &Place<Button>(std::to_string(i), {100, 950 - 100 * i}, {180, 80}, &content.Owner()));
            buttons.back()->OnClick.Subscribe(&heard, &EventCounter::Nothing);
        }
    }

    // Moves in equal steps with a frame after each, so fewer frames make a faster drag: 100 units
    // are 5 a frame in 20 frames, but 20 a frame in 5. No frame follows the release, so a glide is
    // first seen in the caller's next frames.
    void Drag(glm::vec2 from, glm::vec2 to, int frames) {
        events.MovePointer(0, from);
        events.Press(0);
        for (int i = 1; i <= frames; ++i) {
            events.MovePointer(0, from + (to - from) * float(i) / float(frames));
            RunFrames(1);
        }
        events.Release(0);
    }

    ScrollView& view = Place<ScrollView>("list", {200, 250}, {200, 300});
    // Has to be declared after the view, as it is created as a child of the view's object.
    UiRect& content = Object::Create("content", &view.Owner()).Add<UiRect>();
    std::vector<Button*> buttons;
    EventCounter heard;
};

TEST_F(ScrollViewTest, ItsPositionCountsFromTheLowerEnd) {
    EXPECT_FLOAT_EQ(view.NormalizedPosition().y, 1);
    view.SetNormalizedPosition(1, 0);
    EXPECT_EQ(content.Bounds().min.y, 100);
    EXPECT_FLOAT_EQ(view.NormalizedPosition().y, 0);
    view.SetNormalizedPosition(0, 0.5f);
    EXPECT_EQ(content.Bounds().min.x, 100) << "it is no wider than the view";
}

TEST_F(ScrollViewTest, ContentThatFitsInStaysWhereItIs) {
    // Exactly as high as the view, which leaves no way to scroll.
    content.SetSizeDelta({0, 300});
    content.SetAnchoredPosition({0, 0});
    view.SetNormalizedPosition({0.3f, 0.3f});
    RunFrames(5);
    EXPECT_EQ(content.AnchoredPosition(), glm::vec2(0, 0));
    EXPECT_EQ(view.NormalizedPosition(), glm::vec2(0, 1));
}

TEST_F(ScrollViewTest, APressOnAScrolledButtonHitsTheOneThatIsSeen) {
    view.SetNormalizedPosition(1, 0);
    // After scrolling by 700, the middle of button 9 is at 100 + 50 = 150.
    Click({200, 150});
    EXPECT_EQ(events.Selected(), &buttons[9]->Owner());
    EXPECT_EQ(heard.count, 1);
    Click({200, 450});  // button 5 would be here, but is outside the view
    EXPECT_EQ(heard.count, 1);
}

TEST_F(ScrollViewTest, ADragScrollsInsteadOfPressing) {
    // The press lands on button 2, which then moves along below the pointer. The release is over
    // it as well, so only the drag keeps this from being a click.
    Drag({200, 150}, {200, 250}, 20);
    EXPECT_EQ(heard.count, 0);
    EXPECT_NEAR(content.AnchoredPosition().y, 100, 16) << "it begins where the drag is known to be one";
}

TEST_F(ScrollViewTest, GlidesOnAndComesToRestInsideItsEnds) {
    Drag({200, 150}, {200, 250}, 5);
    const float released = content.AnchoredPosition().y;
    RunFrames(5);
    EXPECT_GT(content.AnchoredPosition().y, released + 30);

    // 120 units a frame are fast enough to carry the content to its lower end.
    Drag({200, 150}, {200, 390}, 2);
    RunSeconds(10);
    EXPECT_NEAR(view.NormalizedPosition().y, 0, 0.001f);
    const float rest = content.AnchoredPosition().y;
    // At rest means not moving at all, so this compares exactly.
    RunFrames(1);
    EXPECT_EQ(content.AnchoredPosition().y, rest);
}

TEST_F(ScrollViewTest, PulledBeyondItsEndItGoesBack) {
    Drag({200, 390}, {200, 110}, 10);
    EXPECT_LT(content.AnchoredPosition().y, -10);
    RunSeconds(2);
    EXPECT_NEAR(content.AnchoredPosition().y, 0, 0.01f);
}

TEST_F(ScrollViewTest, TheWheelStopsAtTheEnds) {
    events.MovePointer(EventSystem::mouse, {200, 200});
    events.Scroll(EventSystem::mouse, {0, -1});
    EXPECT_GT(content.AnchoredPosition().y, 0);
    events.Scroll(EventSystem::mouse, {0, 50});
    EXPECT_EQ(content.AnchoredPosition().y, 0);
}

TEST_F(ScrollViewTest, FollowsTheSelectionThatKeysMove) {
    events.Select(&buttons[0]->Owner());
    for (int i = 0; i < 6; ++i)
        events.Move(MoveDirection::Down);
    RunSeconds(1);
    EXPECT_EQ(events.Selected(), &buttons[6]->Owner());
    // Button 6 began at -290, below the view. It is scrolled just far enough for its lower edge to
    // meet the view's.
    EXPECT_NEAR(buttons[6]->Area().Bounds().min.y, 100, 0.1f);
}

}  // namespace
}  // namespace engine
