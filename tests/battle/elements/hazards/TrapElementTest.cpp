/*
 * Brings heroes and monsters onto traps by walking, pushing and direct placement, and counts the
 * strikes: each costs 7 hitpoints, so 14 means two. A trap strikes those who come onto its trigger
 * cells, and the same visitor again once he has been away. Other tests cover what holds it back,
 * such as invisibility or an open door, and the marks that foretell a strike.
 */
#include "battle/elements/hazards/TrapElement.h"

#include "battle/enemies/EnemyTest.h"
#include "battle/grid/buffs/InvisibilityBuff.h"
#include "battle/grid/elements/ElementPushing.h"

namespace quib {
namespace {

class TrapElementTest : public EnemyTest {
protected:
    template <class Init>
    TrapElement& PlaceTrap(glm::ivec2 coords, Init init) {
        auto& trap = Object::Create("Spikes", &grid->Owner()).Add<TrapElement>([&](TrapElement& trap) {
            trap.playerCanCross = trap.enemiesCanCross = true;
            trap.triggerPlayers = trap.triggerEnemies = true;
            trap.attackPattern = {{0, 0}};
            trap.damage = 7;
            trap.attackeeWaitTime = 0.2f;
            // Runs last, so a test can override the defaults above.
            init(trap);
        });
        At(coords).AddElement(trap);
        return trap;
    }
    TrapElement& PlaceTrap(glm::ivec2 coords) {
        return PlaceTrap(coords, [](TrapElement&) {});
    }
};

TEST_F(TrapElementTest, AHeroWaitsInItUntilItHasStruckAndWalksOn) {
    PlaceTrap({3, 2});
    Plan(*quib, {{1, 0}, {1, 0}});
    battle.EndPlayerMovement();
    int framesInTrap = 0;
    while (quib->MainCell() != &At({4, 2}) && framesInTrap < 100) {
        RunFrames(1);
        // Adds 1 for a frame that ends with him in the trap. The time this makes must exceed the
        // attackeeWaitTime of 0.2 seconds.
        framesInTrap += quib->MainCell() == &At({3, 2});
    }
    EXPECT_EQ(HitpointsLost(*quib), 7);
    EXPECT_GT(framesInTrap * frameSeconds, 0.2f);
}

TEST_F(TrapElementTest, NoWayLeadsAHeroOverItButHeMayBeSentThere) {
    PlaceTrap({3, 2});
    // Pathfinding refuses the cell to heroes although playerCanCross is set, whereas a step onto
    // it is still allowed.
    EXPECT_TRUE(quib->CostForTraversingCell(At({3, 2}), true).IsImpassable());
    EXPECT_TRUE(quib->CanTraverseCell(At({3, 2})));
    EXPECT_FLOAT_EQ(PlaceMonster({5, 5}).CostForTraversingCell(At({3, 2}), true).pathfinding, 4);
}

TEST_F(TrapElementTest, StrikesMonstersPushedAcrossIt) {
    PlaceTrap({4, 4});
    EnemyElement& monster = PlaceMonster({3, 4});
    // Three cells from (3, 4) lead to (6, 4), across the trap on (4, 4); the strike must not cut
    // the push short.
    monster.Start(ElementPushing::Push(&monster, guest, {.distance = 3, .speed = 8}, {1, 0}));
    RunFrames(60);
    EXPECT_EQ(monster.MainCell(), &At({6, 4}));
    EXPECT_EQ(HitpointsLost(monster), 7);
}

TEST_F(TrapElementTest, StrikesAVisitorOnlyAgainAfterHeHasLeft) {
    // Without a triggerPattern of its own, the trap is triggered from its attack cells. {90, 0}
    // lies outside the grid and must be passed over.
    PlaceTrap({4, 4}, [](TrapElement& trap) { trap.attackPattern = {{0, 0}, {1, 0}, {0, 1}, {90, 0}}; });
    EnemyElement& one = PlaceMonster({4, 4});
    EnemyElement& other = PlaceMonster({5, 4});
    RunFrames(30);
    EXPECT_EQ(HitpointsLost(one), 7);
    EXPECT_EQ(HitpointsLost(other), 7);
    At({4, 5}).AddElement(one);
    RunFrames(30);
    EXPECT_EQ(HitpointsLost(one), 7) << "it has only gone from one trigger cell to the next";
    At({7, 7}).AddElement(one);
    // The trap needs to notice that he has left before he returns.
    RunFrames(2);
    At({5, 4}).AddElement(one);
    RunFrames(30);
    EXPECT_EQ(HitpointsLost(one), 14);
    EXPECT_EQ(HitpointsLost(other), 14) << "its neighbour is hit as well";
}

TEST_F(TrapElementTest, StaysStillUntilTheLevelBegins) {
    // Quib stands on this trap, so a strike set off by either signal would cost him 7, although
    // his presence alone doesn't trigger it.
    TrapElement& trap = PlaceTrap({2, 2}, [](TrapElement& trap) { trap.triggerPlayers = false; });
    TriggerSignal isOn{{}, true};
    isOn.initial = true;
    trap.Receive(isOn);
    battle.SetCurrentPhase(Phase::LevelEnd);  // the next level is loading
    isOn.initial = false;
    trap.Receive(isOn);
    PlaceTrap({3, 2});
    At({3, 2}).AddElement(*quib);
    RunSeconds(1);
    EXPECT_EQ(HitpointsLost(*quib), 0);
}

TEST_F(TrapElementTest, LetsAVisitorBeUnloadedAfterTheBattle) {
    PlaceTrap({4, 4});
    EnemyElement& monster = PlaceMonster({4, 4});
    RunFrames(30);
    // The battle goes before the monster, so nothing that still tracks the monster may rely on the
    // battle when the monster goes in turn.
    battle.Owner().Destroy();
    RunFrames(1);
    monster.Owner().Destroy();
    RunFrames(1);
    EXPECT_EQ(TakeErrors(), "");
}

TEST_F(TrapElementTest, IgnoresVisitorsWhileTheyAreInvisible) {
    PlaceTrap({4, 4});
    EnemyElement& monster = PlaceMonster({4, 4});
    RunFrames(30);
    monster.SetIsVisible(false);
    At({7, 7}).AddElement(monster);
    RunFrames(2);
    At({4, 4}).AddElement(monster);
    RunFrames(30);
    EXPECT_EQ(HitpointsLost(monster), 7) << "nobody sees him";
    At({7, 7}).AddElement(monster);
    // He reappears while he is away, so the second strike comes from his entering and not from his
    // becoming visible.
    monster.SetIsVisible(true);
    RunFrames(2);
    At({4, 4}).AddElement(monster);
    RunFrames(30);
    EXPECT_EQ(HitpointsLost(monster), 14);
}

TEST_F(TrapElementTest, ADoorThatClosesStrikesInsteadOfKickingOut) {
    auto& door = Place<DoorElement>({4, 4});
    door.Switch(true, false);
    PlaceTrap({4, 4}, [](TrapElement& trap) { trap.disableWhenDoorOpen = true; });
    EnemyElement& monster = PlaceMonster({4, 4});
    RunFrames(30);
    EXPECT_EQ(HitpointsLost(monster), 0);
    // The monster is already inside when this wakes the trap, so it has to be struck without
    // entering anew.
    door.Switch(false, false);
    RunFrames(30);
    EXPECT_EQ(HitpointsLost(monster), 7);
    EXPECT_EQ(monster.MainCell(), &At({4, 4}));
}

TEST_F(TrapElementTest, MarksItsAttackWhileAPlanLeadsThere) {
    Object& mark = Object::Create("Mark");
    grid->markTemplates.attackMarks = {{.minDamage = 1, .mark = &mark}};
    TrapElement& trap = PlaceTrap({4, 2}, [](TrapElement& trap) {
        trap.triggerPattern = {{0, 0}};
        trap.attackPattern = {{0, 0}, {0, 1}};
    });
    // The first step ends on (3, 2), beside the trap, the second on its trigger cell (4, 2), which
    // marks both attack cells.
    Plan(*quib, {{1, 0}});
    EXPECT_TRUE(trap.marks.EnumerateMarks(MarkTag::Attack).empty());
    Plan(*quib, {{1, 0}});
    EXPECT_EQ(trap.marks.EnumerateMarks(MarkTag::Attack).size(), 2);
    quib->ResetMovement();
    EXPECT_TRUE(trap.marks.EnumerateMarks(MarkTag::Attack).empty());
    InvisibilityBuffConfig().AddBuff(*quib);
    Plan(*quib, {{1, 0}, {1, 0}});
    EXPECT_TRUE(trap.marks.EnumerateMarks(MarkTag::Attack).empty()) << "it won't see him";
}

}  // namespace
}  // namespace quib
