/*
 * Sends elements through the cells of a grid and compares one running text with an expected
 * transcript. The elements' own hooks and the listeners on cells and elements write to that same
 * text, so a line out of place shows that a hook, an event or a cell's list has changed its turn.
 * Each check takes the text and empties it, so it covers just the steps since the last one. The
 * later tests look at marks on a cell and at routines that hold up an element on its way in.
 */
#include "battle/grid/field/Cell.h"

#include "battle/grid/BattleTest.h"
#include "battle/grid/view/CellMark.h"
#include "engine/TestListener.h"
#include "engine/drawing/SortingGroup.h"

namespace quib {
namespace {

// Outlives a single test because it is not part of the fixture, so SetUp has to clear it.
std::string story;

/// Logs its hooks, and its state at that moment.
class Traveler : public CellElement {
public:
    /// The hook in which it leaves the grid.
    std::string diesOf;

protected:
    void OnAddedToGrid() override { Tell("joins the grid"); }
    void OnWillRemoveFromGrid() override { Tell("leaves the grid"); }
    void OnAddToFirstCell() override { Tell("is new"); }
    // The comparison comes before the base class is called, so it shows whether the sorting group
    // already has the order of the new cell when the hook starts. If it were set later, the
    // transcript would say "is still drawn elsewhere" in place of "comes" and the test would fail.
    void OnAddedToCell() override {
        const int order = CurrentGrid()->View().SortingOrderForCell(MainCell()->coords);
        const bool isDrawnHere = Get<SortingGroup>()->sortingOrder == order;
        CellElement::OnAddedToCell();
        Tell(isDrawnHere ? "comes" : "is still drawn elsewhere");
    }
    void OnWillRemoveFromCell() override { Tell("goes"); }

private:
    void Tell(const std::string& what) {
        // "(known)" means that the battle lists at least one element at this moment. "goes (known)
        // [Cell 0x0]" thus says that the element is still registered and still has its old main
        // cell while it goes.
        story += what + (Battle().AllElements().empty() ? "" : " (known)") + " " +
                 (MainCell() ? MainCell()->Text() : "") + "\n";
        // An empty diesOf matches none of the texts, so by default a traveler stays. The main cell
        // is asked for again because there may be none at this point.
        if (diesOf == what && MainCell()) MainCell()->RemoveElement(*this);
    }

    BOOST_DESCRIBE_CLASS(Traveler, (CellElement), (), (), ())
};
REGISTER_COMPONENT(Traveler)

class CellTest : public BattleTest {
protected:
    void SetUp() override {
        BattleTest::SetUp();
        story.clear();
        // Listing is logged for these four cells alone. An element that enters [Cell 5x5], for
        // example, adds no "is listed in" line.
        for (glm::ivec2 coords : {glm::ivec2(0, 0), {1, 0}, {2, 0}, {3, 0}}) {
            At(coords).OnElementAdded.Subscribe(&listener, &Listener::Added);
            At(coords).OnElementRemoved.Subscribe(&listener, &Listener::Removed);
        }
    }

    std::string TakeStory() { return std::exchange(story, ""); }

    Traveler& MakeTraveler(std::vector<glm::ivec2> multiCell = {}) {
        auto& traveler = Make<Traveler>("traveler", &grid->Owner());
        traveler.multiCell = std::move(multiCell);
        traveler.OnCellChanged.Subscribe(&listener, &Listener::Changed);
        return traveler;
    }

    struct Listener : Tracked {
        void Added(Cell& cell, CellElement&) { story += "is listed in " + cell.Text() + "\n"; }
        void Removed(Cell& cell, CellElement&) { story += "is out of " + cell.Text() + "\n"; }
        // The old main cell is null when the element comes from outside the grid. oldOthers leaves
        // the main cell out, while AllCells includes it: an element of two cells that moves on
        // gives "+1, is on 2".
        void Changed(Cell* old, std::span<const Ref<Cell>> oldOthers, CellElement& element) {
            story += "was on " + (old ? old->Text() : "nothing") + "+" + std::to_string(oldOthers.size()) +
                     ", is on " + std::to_string(element.AllCells().size()) + "\n";
        }
    } listener;
};

TEST_F(CellTest, ComingGoingAndMovingOnHaveAnOrder) {
    auto& traveler = MakeTraveler();
    At({0, 0}).AddElement(traveler);
    EXPECT_EQ(TakeStory(),
              "joins the grid (known) [Cell 0x0]\n"
              "is new (known) [Cell 0x0]\n"
              "comes (known) [Cell 0x0]\n"
              "was on nothing+0, is on 1\n"
              "is listed in [Cell 0x0]\n");

    At({1, 0}).AddElement(traveler);
    EXPECT_EQ(TakeStory(),
              "is out of [Cell 0x0]\n"
              "goes (known) [Cell 0x0]\n"
              "comes (known) [Cell 1x0]\n"
              "was on [Cell 0x0]+0, is on 1\n"
              "is listed in [Cell 1x0]\n");

    // Adding an element to the main cell it already has does nothing: no hook runs and no event is
    // raised.
    At({1, 0}).AddElement(traveler);
    EXPECT_EQ(TakeStory(), "");

    // Deactivating the object takes the element off the grid. The cell's list drops it first, both
    // hooks still see the old cell, and OnCellChanged comes last, with no cells left.
    traveler.Owner().SetActive(false);
    EXPECT_EQ(TakeStory(),
              "is out of [Cell 1x0]\n"
              "goes (known) [Cell 1x0]\n"
              "leaves the grid (known) [Cell 1x0]\n"
              "was on [Cell 1x0]+0, is on 0\n");
    EXPECT_TRUE(battle.AllElements().empty());
}

TEST_F(CellTest, CellsThatALargeElementKeepsNoticeNothing) {
    // The offsets count from the main cell, so at [Cell 0x0] this traveler also covers [Cell 1x0].
    // The main cell is the last to announce it.
    auto& traveler = MakeTraveler({{1, 0}});
    At({0, 0}).AddElement(traveler);
    EXPECT_TRUE(TakeStory().ends_with("is listed in [Cell 1x0]\nis listed in [Cell 0x0]\n"));

    // It stood on 0x0 and 1x0 and now stands on 1x0 and 2x0. The shared cell 1x0 raises neither
    // event, although it turns from a second cell into the main one, and it must not list the
    // element twice.
    At({1, 0}).AddElement(traveler);
    EXPECT_EQ(TakeStory(),
              "is out of [Cell 0x0]\n"
              "goes (known) [Cell 0x0]\n"
              "comes (known) [Cell 1x0]\n"
              "was on [Cell 0x0]+1, is on 2\n"
              "is listed in [Cell 2x0]\n");
    EXPECT_EQ(At({1, 0}).ElementCount(), 1);

    // The move isn't refused: the part without a cell is left out, so one cell remains instead of
    // two.
    At({7, 0}).AddElement(traveler);  // half of it would be beyond the edge
    EXPECT_EQ(traveler.AllCells().size(), 1u);
    EXPECT_EQ(At({1, 0}).ElementCount() + At({2, 0}).ElementCount(), 0);
}

TEST_F(CellTest, AnElementThatDiesOnItsWayIsInNoCell) {
    for (const char* reason : {"joins the grid", "is new", "comes", "goes", "leaves the grid"}) {
        SCOPED_TRACE(reason);
        auto& traveler = MakeTraveler();
        traveler.diesOf = reason;
        At({0, 0}).AddElement(traveler);
        // diesOf stays set, so an element that died while entering the first cell meets the same
        // end here. One that dies of "goes" gets that far only now, when it has to leave [Cell
        // 0x0].
        At({1, 0}).AddElement(traveler);
        // Moving between cells doesn't take an element off the grid, so "leaves the grid" is
        // reached only through this removal. The check is needed because removing an element that
        // is already off throws.
        if (traveler.MainCell()) At({1, 0}).RemoveElement(traveler);
        EXPECT_FALSE(traveler.MainCell());
        EXPECT_EQ(At({0, 0}).ElementCount() + At({1, 0}).ElementCount(), 0);
        EXPECT_TRUE(battle.AllElements().empty());
    }
}

/// Moves an element on as soon as it has left a cell.
struct Usher : Tracked {
    void Removed(Cell&, CellElement& element) {
        // The target is cleared before the element is added, because that move can raise the same
        // event again and would otherwise send the element on a second time.
        if (Cell* cell = std::exchange(target, nullptr)) cell->AddElement(element);
    }
    Cell* target = nullptr;
};

TEST_F(CellTest, AnElementMovedOnByAListenerIsListedInItsCells) {
    // In the first round the traveler leaves 1x0 and 2x0 for 5x5 and is sent to 0x0, so it keeps
    // 1x0. In the second it is taken off and sent to 2x0, so it keeps 2x0.
    for (const bool isTakenOff : {false, true}) {
        auto& traveler = MakeTraveler({{1, 0}});
        At({1, 0}).AddElement(traveler);
        Usher usher;
        usher.target = isTakenOff ? &At({2, 0}) : &At({0, 0});  // half of the traveler stays where it is
        At(isTakenOff ? glm::ivec2(1, 0) : glm::ivec2(2, 0))
            .OnElementRemoved.Subscribe(&usher, &Usher::Removed);
        if (isTakenOff)
            At({1, 0}).RemoveElement(traveler);
        else
            At({5, 5}).AddElement(traveler);
        EXPECT_EQ(traveler.AllCells().size(), 2u);
        // The element's list and the cells' lists have to agree after the nested move: a cell that
        // it claims must list it exactly once.
        for (const Ref<Cell>& cell : traveler.AllCells())
            EXPECT_EQ(cell->ElementCount(), 1) << cell->Text();
        // The next round uses the same cells, where a traveler left behind would make the count 2.
        traveler.Owner().DestroyNow();
    }
}

TEST_F(CellTest, OnlyTheMainCellCanTakeAnElementOff) {
    auto& element = Place<CellElement>({0, 0}, [](CellElement& element) { element.multiCell = {{1, 0}}; });
    // This cell does list the element, but as its second cell, and that isn't enough to remove it.
    EXPECT_THROW(At({1, 0}).RemoveElement(element), std::logic_error);
    At({0, 0}).RemoveElement(element);
    EXPECT_THROW(At({0, 0}).RemoveElement(element), std::logic_error);
}

TEST_F(CellTest, AnnouncesItsMarks) {
    std::string colors;
    Cell& cell = At({4, 4});
    const TestListener listener(
        cell.OnMarked, [&](CellMark& mark, bool isOn) { colors += (isOn ? "+" : "-") + mark.color.Hex(); });
    CellMark red, blue;
    red.color = {1, 0, 0};
    blue.color = {0, 0, 1};
    cell.AddMark(red);
    cell.AddMark(blue);
    cell.RemoveMark(red);
    // Removing a mark that is no longer there is allowed and isn't announced, so the text has a
    // single "-#ff0000".
    cell.RemoveMark(red);
    EXPECT_EQ(colors, "+#ff0000+#0000ff-#ff0000");
    EXPECT_EQ(cell.Marks(), std::vector<Ref<CellMark>>{&blue});
}

/// Delays whoever enters the cell by a frame.
struct Gate : Component {
    // Writes once before and once after its wait. Two gates running side by side would give
    // "asked" twice in a row.
    Routine Ask(Ref<Cell>, Ref<CellElement>) {
        story += "asked\n";
        co_await NextFrame();
        story += "answered\n";
    }
    BOOST_DESCRIBE_CLASS(Gate, (Component), (), (), ())
};
REGISTER_COMPONENT(Gate)

TEST_F(CellTest, AWalkerWaitsForEachListenerInTurn) {
    auto& element = Place<CellElement>({0, 0});
    Cell& cell = At({5, 5});
    // With no listeners there is no routine to wait for, and the result tests as false.
    EXPECT_FALSE(cell.WaitBeforeAddElement(element));

    auto& first = Make<Gate>();
    auto& second = Make<Gate>();
    cell.OnBeforeElementAdded.Subscribe(&first, &Gate::Ask);
    cell.OnBeforeElementAdded.Subscribe(&second, &Gate::Ask);
    // Drops what placing the element has logged, since the fixture also listens to [Cell 0x0].
    TakeStory();
    first.Start(cell.WaitBeforeAddElement(element));
    RunFrames(3);
    EXPECT_EQ(TakeStory(), "asked\nanswered\nasked\nanswered\n");
    EXPECT_FALSE(cell.WaitAfterAddElement(element));
}

}  // namespace
}  // namespace quib
