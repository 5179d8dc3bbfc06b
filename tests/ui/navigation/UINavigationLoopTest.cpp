/*
 * Puts controls into navigation loops, sends moves to the event system and compares the name of
 * what is selected afterwards. The tests cover wrapping, skipping of unusable controls, a row
 * nested in a column, and controls that aren't made for loops. The last one builds invalid loops
 * and checks the reports. Frames are run after the loops are made and before the first selection,
 * so that they are set up.
 */
#include "ui/navigation/UINavigationLoop.h"

#include "engine/data/Record.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/UiTest.h"
#include "ui/navigation/UINavigationLoopItemOverride.h"
#include "ui/navigation/UINavigationLoopSelectable.h"

namespace quib {
namespace {

using Loop = UINavigationLoop;
constexpr auto column = Loop::Direction::TopToBottom;
constexpr auto row = Loop::Direction::LeftToRight;

class UINavigationLoopTest : public UiTest {
protected:
    // By default all controls lie on the same spot, so the results come from the order in the loop
    // and not from the layout.
    Object* AddControl(const std::string& name, glm::vec2 place = {0, 0}) {
        return &Place<UINavigationLoopSelectable>(name, place).Owner();
    }
    Loop& AddLoop(const std::string& name, Loop::Direction direction, std::vector<Ref<Object>> items) {
        Object& object = Object::Create(name, &canvas.Owner());
        return object.Add<Loop>([&](Loop& loop) { loop.SetLoop(std::move(items), direction); });
    }
    // Sends the moves one after the other and returns only where they end, or an empty string if
    // nothing is selected.
    std::string After(std::initializer_list<MoveDirection> moves) {
        for (MoveDirection move : moves)
            events.Move(move);
        return events.Selected() ? events.Selected()->Name() : "";
    }
    static constexpr auto left = MoveDirection::Left, up = MoveDirection::Up, right = MoveDirection::Right,
                          down = MoveDirection::Down;
};

TEST_F(UINavigationLoopTest, GoesRoundAndSkipsDisabledControls) {
    Object *first = AddControl("first"), *second = AddControl("second"), *third = AddControl("third");
    second->Get<Selectable>()->SetInteractable(false);
    Loop& loop = AddLoop("loop", column, {first, second, third});
    RunFrames(2);
    events.Select(first);
    // The second control is disabled, so the move goes on to the third; the next one wraps round
    // to the first.
    EXPECT_EQ(After({down}), "third");
    EXPECT_EQ(After({down}), "first");
    EXPECT_EQ(After({left}), "first");  // the loop doesn't handle this direction
    EXPECT_EQ(After({up}), "third");

    // The change counts for the next move, without setting up the loop again.
    second->Get<Selectable>()->SetInteractable(true);
    EXPECT_EQ(After({up}), "second");
    FromJson(loop, R"({"endless": false})", "loop");
    // Without wrapping, the moves from the second control go to the third and stay there. The
    // three moves up then pass the second, reach the first and stop.
    EXPECT_EQ(After({down, down}), "third");
    EXPECT_EQ(After({up, up, up}), "first");
    After({down});
    // Only the selected control is left, so neither direction finds a target and the selection
    // must stay rather than get lost.
    first->SetActive(false);
    third->SetActive(false);
    EXPECT_EQ(After({up, down}), "second");
}

TEST_F(UINavigationLoopTest, ARowInAColumnRemembersItsSelection) {
    Object *top = AddControl("top"), *bottom = AddControl("bottom");
    Object *a = AddControl("a"), *b = AddControl("b"), *c = AddControl("c");
    Loop& inner = AddLoop("row", row, {a, b, c});
    // The row stands in the column as a single item, so moves up and down leave it as a whole.
    AddLoop("column", column, {top, &inner.Owner(), bottom});
    RunFrames(2);
    events.Select(top);
    EXPECT_EQ(After({down}), "a");
    // In the row the move wraps from the first control to the last. Going down to the bottom and
    // up again then returns to that one, not to the first.
    EXPECT_EQ(After({left}), "c");
    EXPECT_EQ(After({down, up}), "c");
    EXPECT_EQ(After({up}), "top");
    // The remembered control can't be selected any more, so entering the row falls back to its
    // first one.
    c->Get<Selectable>()->SetInteractable(false);
    EXPECT_EQ(After({down}), "a");
}

TEST_F(UINavigationLoopTest, OtherControlsFollowItThroughTheirOwnNavigationOrAnOverride) {
    Object *first = AddControl("first"), *last = AddControl("last");
    auto& volume = Place<Slider>("volume", {0, 0});
    auto& rumble = Place<Toggle>("rumble", {0, 0});
    // The toggle gets the override, while the slider takes part through its own navigation.
    rumble.Owner().Add<UINavigationLoopItemOverride>();
    AddLoop("loop", column, {first, &volume.Owner(), &rumble.Owner(), last});
    RunFrames(2);
    events.Select(first);
    EXPECT_EQ(After({down}), "volume");
    // A slider keeps moves along its axis for itself: the selection stays and the value grows.
    EXPECT_EQ(After({right}), "volume");
    EXPECT_GT(volume.Value(), 0);
    EXPECT_EQ(After({down}), "rumble");
    last->Get<Selectable>()->SetInteractable(false);
    EXPECT_EQ(After({down}), "first");
}

TEST_F(UINavigationLoopTest, WrongLoopsAreReportedAndDoNoHarm) {
    Object *one = AddControl("one"), *other = AddControl("other");
    Object& nothing = Object::Create("nothing", &canvas.Owner());
    Loop& same = AddLoop("same", column, {one});
    Loop& shared = AddLoop("shared", row, {other});
    // Two of the three items are wrong: one is neither a control nor a loop, the other runs in the
    // same direction as its parent. The third is valid and gets this loop as its parent.
    Loop& first = AddLoop("first", column, {&nothing, &same.Owner(), &shared.Owner()});
    RunFrames(2);
    // Both items are wrong here: the first already has a parent, and the second is a column within
    // a column.
    Loop& second = AddLoop("second", column, {&shared.Owner(), &first.Owner()});
    RunFrames(2);
    EXPECT_EQ(TakeErrors(),
              "UINavigationLoop: Loop can only contain Selectable or other loops (got canvas/nothing)\n"
              "UINavigationLoop: Loops can only contain loops in the opposite direction (canvas/same is the "
              "same direction)\n"
              "UINavigationLoop: Loops can only be in a single parent loop ('canvas/shared' is in "
              "'canvas/first' and 'canvas/second')\n"
              "UINavigationLoop: Loops can only contain loops in the opposite direction (canvas/first is the "
              "same direction)\n");

    shared.SetLoop({&second.Owner(), other}, row);  // the loops contain each other
    second.SetLoop({&shared.Owner()}, column);
    events.Select(other);
    // A search through loops that contain each other could go on for ever. The test passes if each
    // move returns, wherever the selection ends.
    After({left, up, right, down, MoveDirection::None});
    TakeErrors();
}

}  // namespace
}  // namespace quib
