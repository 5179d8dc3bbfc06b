/*
 * Checks how a moving element walks along paths, is pushed from cell to cell and is thrown out of
 * a closing door. Most of it is about timing: the cell of an element changes at one moment, while
 * its position glides, so the tests stop half way and compare both. Walks and pushes are routines
 * that must be started on a component, and they have to end by themselves when the element leaves
 * the grid, is moved elsewhere or is destroyed. A walker that writes down its hooks shows their
 * order as text.
 */
#include "battle/grid/elements/MovingElement.h"

#include "battle/grid/BattleTest.h"
#include "battle/grid/elements/OutScreenTargets.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "engine/TestListener.h"

namespace quib {
namespace {

using MovingElementTest = BattleTest;

struct HeroWithGhost : MovingElement {
    MovingElement* Ghost() const override { return ghost; }
    MovingElement* ghost = nullptr;

    BOOST_DESCRIBE_CLASS(HeroWithGhost, (MovingElement), (), (), ())
};
REGISTER_COMPONENT(HeroWithGhost)

/// Logs its hooks, with the cell where it stands.
struct Walker : MovingElement {
    // Adds the x of the cell in which the walker stands at this moment, or -1 if he is off the
    // grid. So the story shows on which side of the cell change a hook was called.
    void Tell(const std::string& what) {
        story += what + " at " + std::to_string(MainCell() ? MainCell()->coords.x : -1) + "\n";
    }
    Routine OnPathWillEnterCell(Ref<Cell>) override {
        Tell("will enter");
        return {};
    }
    Routine OnPathEnterCell(Ref<Cell> target, bool isLastCell) override {
        Tell(isLastCell ? "enters the last" : "enters");
        // The line is logged before the base class does its part, so it shows the cell before
        // that.
        return MovingElement::OnPathEnterCell(target, isLastCell);
    }
    void OnPathAborted() override { Tell("aborted"); }
    Routine OnPathBlocked(Ref<Cell>, int pathIndex) override {
        Tell("blocked by " + std::to_string(pathIndex));
        return {};
    }
    Routine Before(Ref<Cell>, Ref<CellElement>) {
        Tell("before");
        return {};
    }
    Routine After(Ref<Cell>, Ref<CellElement>) {
        Tell("after");
        return {};
    }
    // Takes the walker off the grid in the middle of his own step, as a deadly cell would.
    Routine Die(Ref<Cell>, Ref<CellElement>) {
        MainCell()->RemoveElement(*this);
        return {};
    }
    void Turned(MovingElement&, glm::ivec2) { Tell("turns"); }

    std::string story;

    BOOST_DESCRIBE_CLASS(Walker, (MovingElement), (), (), ())
};
REGISTER_COMPONENT(Walker)

struct GridDoor : CellElement {
    ElementKind Kinds() const override { return ElementKind::Door; }
    // Ignores who asks: an open door costs as much as an empty cell, a closed one can't be crossed
    // by anybody.
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement&, bool) override {
        return isOpen ? GridTraversal::DefaultCost : GridTraversal::ImpassableCost;
    }
    bool isOpen = true;

    BOOST_DESCRIBE_CLASS(GridDoor, (CellElement), (), (), ())
};
REGISTER_COMPONENT(GridDoor)

glm::vec3 PlaceOf(const MovingElement& element) {
    return element.Owner().transform.LocalPosition();
}

TEST_F(MovingElementTest, AGhostCountsInPlaceOfItsHeroWhileItStandsSomewhere) {
    auto& hero = Place<HeroWithGhost>({1, 1});
    auto& ghost = Place<MovingElement>({2, 2});
    hero.ghost = &ghost;
    int changes = 0;
    const TestListener listener(hero.OnGhostOrSelfVisibilityChanged, [&] { ++changes; });

    EXPECT_EQ(hero.GhostOrOwnCell(), &At({2, 2}));
    // The hero is hidden, but his visible ghost counts in his place, so nothing changes for
    // listeners. Once the ghost has left its cell, the hero's own state and cell count again.
    hero.SetIsVisible(false);
    EXPECT_TRUE(hero.IsGhostOrSelfVisible());
    EXPECT_EQ(changes, 0);
    At({2, 2}).RemoveElement(ghost);
    EXPECT_FALSE(hero.IsGhostOrSelfVisible());
    EXPECT_EQ(hero.GhostOrOwnCell(), &At({1, 1}));
}

TEST_F(MovingElementTest, TheOrderOfAStep) {
    auto& walker = Place<Walker>({1, 1});
    walker.OnDirectionChanged.Subscribe(&walker, &Walker::Turned);
    At({2, 1}).OnBeforeElementAdded.Subscribe(&walker, &Walker::Before);
    At({2, 1}).OnAfterElementAdded.Subscribe(&walker, &Walker::After);
    // At two cells a second, each of the two steps takes half a second.
    const RoutineHandle walk =
        walker.Start(walker.MoveAlongPath({{1, 1}, {2, 1}, {3, 1}}, 2 * grid->cellSize));
    // The turn and the first announcement come as soon as the routine is started, before time has
    // passed. Emptying the story here keeps them out of the later check.
    EXPECT_EQ(std::exchange(walker.story, ""), "turns at 1\nwill enter at 1\n");
    RunSeconds(0.25);
    EXPECT_EQ(walker.MainCell(), &At({1, 1})) << "half way";
    const auto half = grid->LocalMidPoint({1, 1}, {2, 1});
    EXPECT_NEAR(PlaceOf(walker).x, half.x, 0.03f);

    RunSeconds(1);
    // Subscribers of the cell and the walker's own hook are called while he still stands in the
    // old cell; only the last subscriber finds him in the new one.
    EXPECT_EQ(walker.story, "before at 1\nenters at 1\nafter at 2\nwill enter at 2\nenters the last at 2\n");
    EXPECT_EQ(walker.MainCell(), &At({3, 1}));
    EXPECT_EQ(PlaceOf(walker), grid->LocalPointForCell({3, 1}));
    EXPECT_TRUE(walk.HasFinished());
    // For the cell in which he already stands there is no routine to run.
    EXPECT_FALSE(walker.MoveTo({3, 1}));
}

TEST_F(MovingElementTest, AWalkEndsBeforeAnObstacle) {
    auto& walker = Place<Walker>({1, 1});
    // He already faces right before the subscription, so the first step logs no turn and the only
    // one comes at {2, 1}.
    walker.SetDirection({1, 0});
    walker.OnDirectionChanged.Subscribe(&walker, &Walker::Turned);
    Place<CellElement>({2, 2});
    // The last argument asks for a check of each cell on the way. Index 2 of the path is the
    // occupied {2, 2}: the walker still turns to it, but doesn't announce that he will enter, and
    // the walk is reported as blocked and then as aborted.
    walker.Start(walker.MoveAlongPath({{1, 1}, {2, 1}, {2, 2}, {2, 3}}, 10, true));
    RunSeconds(1);
    EXPECT_EQ(walker.story, "will enter at 1\nenters at 1\nturns at 2\nblocked by 2 at 2\naborted at 2\n");
    walker.Start(walker.MoveTo({2, 3}, 10));
    RunSeconds(1);
    EXPECT_EQ(walker.MainCell(), &At({2, 3})) << "unchecked";
}

TEST_F(MovingElementTest, AWalkEndsIfTheWalkerLeavesTheGrid) {
    // The walker is lost either at the moment of entering {2, 1} or between two cells. Both must
    // look the same from outside: no cell is entered, and the walk is aborted at -1, off the grid.
    for (const bool diesAtTheDoor : {true, false}) {
        auto& walker = Place<Walker>({1, 1});
        if (diesAtTheDoor) At({2, 1}).OnBeforeElementAdded.Subscribe(&walker, &Walker::Die);
        walker.Start(walker.MoveTo({3, 1}, 2));
        RunSeconds(0.2);
        if (!diesAtTheDoor) At({1, 1}).RemoveElement(walker);
        RunSeconds(2);
        EXPECT_EQ(walker.story, "will enter at 1\naborted at -1\n");
        EXPECT_EQ(walker.MainCell(), nullptr);
    }
}

TEST_F(MovingElementTest, AWalkerMayBeDestroyedOnHisWay) {
    auto& walker = Place<Walker>({1, 1});
    battle.Start(walker.MoveTo({3, 1}));  // on another component, which outlives him
    RunSeconds(0.5);
    walker.Owner().Destroy();
    RunSeconds(2);
    // The routine goes on being run by the battle, but must not put a destroyed walker into the
    // next cell.
    EXPECT_EQ(At({2, 1}).ElementCount(), 0);
}

TEST_F(MovingElementTest, APushGoesToTheEdgeOfTheCellAndOnOrBack) {
    auto& cube = Place<MovingElement>({1, 1});
    // The first half of a push ends at the edge between two cells. That is half a cell, 0.25
    // seconds at this speed, and the element still belongs to its old cell.
    cube.Start(cube.StartPushToNeighbor({-1, 0}, {.speed = 2 * grid->cellSize}));
    RunSeconds(0.3);
    const auto edge = grid->LocalMidPoint({1, 1}, {0, 1});
    EXPECT_EQ(PlaceOf(cube), edge);
    EXPECT_EQ(cube.MainCell(), &At({1, 1}));
    EXPECT_EQ(cube.CurrentPushConfig().nextCell, &At({0, 1}));
    // A second start is refused with an error and leaves the push that waits at the edge as it is.
    cube.Start(cube.StartPushToNeighbor({-1, 0}, {.speed = 2 * grid->cellSize}));
    EXPECT_EQ(TakeErrors(), "Cannot start push: Push to [Cell 0x1] is already ongoing\n");
    cube.Start(cube.CommitPushToNeighbor());
    // Committing changes the cell at once; the position follows in the next quarter of a second.
    EXPECT_EQ(cube.MainCell(), &At({0, 1}));
    RunSeconds(0.3);
    EXPECT_EQ(PlaceOf(cube), grid->LocalPointForCell({0, 1}));
    EXPECT_FALSE(cube.IsBeingPushed());

    // Starting towards the outside of the grid is allowed, as the element doesn't leave its cell.
    // Only the commit is refused, and the push then has to be reset to bring the element back to
    // the middle.
    cube.Start(cube.StartPushToNeighbor({-1, 0}, {.speed = 2 * grid->cellSize}));
    RunSeconds(0.3);
    cube.Start(cube.CommitPushToNeighbor());
    EXPECT_EQ(TakeErrors(), "Cannot commit push: Push is towards outside of grid\n");
    cube.Start(cube.ResetPushToNeighbor());
    RunSeconds(0.3);
    EXPECT_EQ(PlaceOf(cube), grid->LocalPointForCell({0, 1}));
    EXPECT_FALSE(cube.IsBeingPushed());
    cube.Start(cube.ResetPushToNeighbor());
    EXPECT_EQ(TakeErrors(), "Cannot reset push: No push was started\n");
    // A diagonal is no direction for a push; exactly one component has to be 1 or -1.
    cube.Start(cube.StartPushToNeighbor({1, 1}, {.speed = 1}));
    EXPECT_NE(TakeErrors().find("Direction must have only component set to (-)1"), std::string::npos);
}

TEST_F(MovingElementTest, APushEndsWhereItsCellHasSentTheElement) {
    for (const bool isSentBack : {true, false}) {
        auto& cube = Place<MovingElement>({1, 1});
        cube.Start(cube.StartPushToNeighbor({1, 0}, {.speed = 2 * grid->cellSize}));
        RunSeconds(0.3);
        const glm::vec3 edge = PlaceOf(cube);
        cube.Start(cube.CommitPushToNeighbor());
        // After the commit the element is in {2, 1}. If something puts it back into {1, 1}, the
        // movement has to end there and not in the cell of the push; if it is taken off the grid,
        // it stays where it was, at the edge.
        if (isSentBack)
            At({1, 1}).AddElement(cube);
        else
            At({2, 1}).RemoveElement(cube);
        RunSeconds(0.3);
        EXPECT_EQ(PlaceOf(cube), isSentBack ? grid->LocalPointForCell({1, 1}) : edge);
        EXPECT_FALSE(cube.IsBeingPushed());
    }
}

TEST_F(MovingElementTest, LeavingTheGridEndsAPush) {
    auto& cube = Place<MovingElement>({1, 1});
    cube.Start(cube.StartPushToNeighbor({1, 0}, {.speed = 2 * grid->cellSize}));
    At({1, 1}).RemoveElement(cube);
    // Coming back to the grid in another cell must not revive the old push.
    At({5, 5}).AddElement(cube);
    EXPECT_FALSE(cube.IsBeingPushed());
}

TEST_F(MovingElementTest, ElementsWithAnOffscreenIconAreListedWhileOnTheGrid) {
    // A reference to the list itself, so the later checks see how it changes.
    const auto& targets = OutScreenTargets::Current().Targets();
    auto& hero = Place<MovingElement>(
        {1, 1}, [](MovingElement& hero) { hero.outScreenIcon = UIOutScreenIconType::Quib; });
    Place<MovingElement>({2, 1});
    EXPECT_EQ(targets, std::vector<Ref<MovingElement>>{&hero});
    At({1, 1}).RemoveElement(hero);
    EXPECT_TRUE(targets.empty());
}

TEST_F(MovingElementTest, AClosingDoorThrowsOutOrKills) {
    auto& door = Place<GridDoor>({2, 1});
    auto& walker = Place<MovingElement>({1, 1}, [](MovingElement& walker) {
        walker.Owner().Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 100; });
    });
    At({2, 1}).AddElement(walker);
    walker.KickOut(door);
    EXPECT_EQ(walker.MainCell(), &At({1, 1}));
    EXPECT_EQ(PlaceOf(walker), grid->LocalPointForCell({1, 1}));

    At({2, 1}).AddElement(walker);
    Place<CellElement>({1, 1});
    // With {1, 1} taken, the walker isn't moved: he loses all his 100 hitpoints and leaves the
    // grid.
    walker.KickOut(door);
    EXPECT_EQ(walker.MainCell(), nullptr);
    EXPECT_EQ(walker.Hitpoints()->Hitpoints(), 0);
}

}  // namespace
}  // namespace quib
