/*
 * Plans paths for a hero and records what the plan tells its subscribers. Owner answers whether a
 * cell may be added and writes the other events into a story, which a test takes and compares as
 * one string. SetUp subscribes first, then starts the movement mode and begins the path at {0, 0},
 * so that a test starts with an empty story and the full budget. In the story, mode 0 means no
 * planning, 1 Direction and 2 Movement.
 */
#include "battle/grid/planning/PlannedPath.h"

#include "battle/grid/BattleTest.h"

namespace quib {
namespace {

using Coords = std::vector<glm::ivec2>;

/// A step to row y costs y + 1, and the budget is limited.
struct Owner : Tracked {
    // Takes the cost off the budget first and puts it back if that went below zero, so a refused
    // cell costs nothing. The cost is handed back through the reference and returns in Removed.
    bool ShouldAdd(Cell& cell, glm::ivec2, int& cost) {
        ++questions;
        cost = cell.coords.y + 1;
        return (stepsLeft -= cost) >= 0 || (stepsLeft += cost, false);
    }
    void Removed(Cell& cell, const int& cost, bool isReset) {
        // Returning the very cost that ShouldAdd had set keeps the sum of the budget and the
        // path's costs at 6.
        stepsLeft += cost;
        story += (isReset ? "reset " : "off ") + std::to_string(cell.coords.x) +
                 std::to_string(cell.coords.y) + " ";
    }
    void Changed(PlannedMove&) { story += "changed "; }
    void Applied(PlannedMove&) { story += "applied "; }
    void ModeChanged(PlannedMove&, PlanningMode mode) { story += "mode " + std::to_string(int(mode)) + " "; }
    void Finished(PlannedMove&, PlanningMode mode) { story += "finished " + std::to_string(int(mode)) + " "; }

    int stepsLeft = 6;
    int questions = 0;
    std::string story;
};

struct Adapter : IPlayerMovementAdapter {
    void OnStopAdapter() override { ++stops; }
    int stops = 0;
};

class PlannedMoveTest : public BattleTest {
protected:
    void SetUp() override {
        BattleTest::SetUp();
        hero = &Place<MovingElement>({0, 0});
        move.emplace(*hero);
        move->OnShouldAddCellToPath.Subscribe(&owner, &Owner::ShouldAdd);
        move->OnRemovedCellFromPath.Subscribe(&owner, &Owner::Removed);
        move->OnPathChanged.Subscribe(&owner, &Owner::Changed);
        move->OnPathApplied.Subscribe(&owner, &Owner::Applied);
        move->OnModeChange.Subscribe(&owner, &Owner::ModeChanged);
        move->OnFinishMove.Subscribe(&owner, &Owner::Finished);
        move->Start(adapter, PlanningMode::Movement);
        move->BeginPath();
        // Throws away what starting the plan has told, so the tests compare just their own events.
        TakeStory();
    }
    bool Add(const Coords& coordinates, bool revertOnFailure = false) {
        // The flag is cleared first, so that it speaks of this call alone and not of an earlier
        // one.
        pathChanged = false;
        return move->TryToAddPath(coordinates, pathChanged, revertOnFailure);
    }
    Coords Path() const {
        Coords coordinates;
        for (const auto& node : move->Path())
            coordinates.push_back(node.cell->coords);
        return coordinates;
    }
    // Reading also empties the story, so each comparison covers the events since the last one.
    std::string TakeStory() { return std::exchange(owner.story, ""); }

    Owner owner;
    Adapter adapter;
    MovingElement* hero = nullptr;
    std::optional<PlannedPath<int>> move;
    bool pathChanged = false;
};

TEST_F(PlannedMoveTest, ComingBackOntoThePathCutsItOff) {
    // The steps cost 1, 2 and 2, which leaves 1 of the 6. The start cell costs nothing.
    EXPECT_TRUE(Add({{1, 0}, {1, 1}, {2, 1}}));
    EXPECT_EQ(owner.stepsLeft, 1);
    EXPECT_EQ(TakeStory(), "") << "additions are told when the adapter is done";
    move->TriggerPathChangedIfDirty(PlanningMode::Movement);
    // The second call finds nothing new and stays silent, which is why the story holds a single
    // "changed".
    move->TriggerPathChangedIfDirty(PlanningMode::Movement);
    EXPECT_EQ(TakeStory(), "changed ");
    EXPECT_EQ(move->LastChange(), PlanningMode::Movement);

    // {1, 0} is already on the path, so the cells after it are taken off from the end, with a
    // change told for each. Their 2 + 2 bring the budget from 1 back to 5.
    EXPECT_TRUE(Add({{1, 0}}));
    EXPECT_EQ(Path(), (Coords{{0, 0}, {1, 0}}));
    EXPECT_EQ(TakeStory(), "off 21 changed off 11 changed ");
    EXPECT_EQ(move->Direction(), glm::ivec2(0, 1)) << "of the step that was taken back last";
    EXPECT_EQ(owner.stepsLeft, 5);
}

TEST_F(PlannedMoveTest, CellsThatCantAllBeAddedCanBeTakenBack) {
    Add({{0, 1}});
    owner.questions = 0;
    // With 4 left, {1, 1} and {2, 1} use up the budget and {3, 1} is refused. Going back restores
    // the old path, including its last cell, which is asked about anew.
    EXPECT_FALSE(Add({{1, 1}, {2, 1}, {3, 1}}, true));
    // The flag stays set although the path ends up as it was, because it did change in between.
    EXPECT_TRUE(pathChanged);
    EXPECT_EQ(Path(), (Coords{{0, 0}, {0, 1}}));
    EXPECT_EQ(owner.questions, 4) << "three cells, and the old one again";
    EXPECT_EQ(owner.stepsLeft, 4);
    EXPECT_EQ(move->Direction(), glm::ivec2(0, 1));

    // Without the wish to revert, the two cells that could be paid for stay, and the result is
    // still false.
    EXPECT_FALSE(Add({{1, 1}, {2, 1}, {3, 1}}));
    EXPECT_EQ(Path(), (Coords{{0, 0}, {0, 1}, {1, 1}, {2, 1}}));
    EXPECT_FALSE(Add({{-1, 0}}));
    EXPECT_FALSE(pathChanged);
}

TEST_F(PlannedMoveTest, APlanThatIsGivenUpTurnsTheHeroBack) {
    Add({{1, 0}, {2, 0}});
    hero->SetDirection({1, 0});
    // Giving up takes the path off from its end, start cell included, and tells one change at
    // last. The hero looks again where he did before the plan.
    move->Reset(false);
    EXPECT_EQ(TakeStory(), "mode 0 finished 2 reset 20 reset 10 reset 00 changed ");
    EXPECT_EQ(hero->Direction(), glm::ivec2(0, -1));
    EXPECT_EQ(move->PathLength(), 0);
    EXPECT_EQ(move->Direction(), glm::ivec2(0));

    move->Start(adapter, PlanningMode::Direction);
    hero->SetDirection({1, 0});
    // Applying keeps the direction chosen meanwhile. No cells are taken off, as this plan never
    // had a path.
    move->Reset(true);
    EXPECT_EQ(TakeStory(), "mode 1 mode 0 finished 1 applied ");
    EXPECT_EQ(hero->Direction(), glm::ivec2(1, 0));
    // No plan is running any more, so a further reset tells nothing.
    move->Reset(false);
    EXPECT_EQ(TakeStory(), "");
}

TEST_F(PlannedMoveTest, AnotherDeviceTakesOverThePath) {
    Add({{1, 0}});
    Adapter other;
    // Starting with a second adapter stops the first and ends its mode before the new one begins.
    // The path of two cells survives this, and beginning another one now throws.
    move->Start(other, PlanningMode::Direction);
    EXPECT_EQ(adapter.stops, 1);
    EXPECT_TRUE(move->IsPlanningWith(other));
    EXPECT_EQ(TakeStory(), "mode 0 finished 2 mode 1 ");
    EXPECT_EQ(move->PathLength(), 2);
    EXPECT_THROW(move->BeginPath(), std::logic_error);
}

}  // namespace
}  // namespace quib
