/*
 * Follows the boss through his cycle of building a maze, marking a region and striking it, and
 * checks what a hit, hidden heroes or a broken wall change in it. The tests adjust behaviour
 * before Begin, then end turns and read the outcome from Context(). They also write to that
 * context, because the currentPattern they set decides which step the next EndTurn takes.
 */
#include "battle/enemies/bosses/velloquet/VelloquetBossBehaviour.h"

#include "battle/enemies/bosses/velloquet/SpyBossWallGroupElement.h"
#include "battle/enemies/bosses/velloquet/VelloquetTest.h"
#include "battle/grid/buffs/InvisibilityBuff.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "core/objects/ObjectExtensions.h"
#include "engine/data/Describe.h"

namespace quib {
namespace {

using Pattern = VelloquetContext::Pattern;
using AttackRegionPhase = VelloquetContext::AttackRegionPhase;

/// Like a sound that wants to finish.
class Rustling : public Component, public DestroyWarning {
public:
    void OnBeforeDestroy() override { ++finished; }
    // Shared by all instances, because each wall copied from the bush carries its own Rustling and
    // the test wants one total. It has to go back to 0 between rounds.
    static inline int finished = 0;

    BOOST_DESCRIBE_CLASS(Rustling, (Component), (), (), ())
};
REGISTER_COMPONENT(Rustling)

class VelloquetBossBehaviourTest : public VelloquetTest {
protected:
    void MoveTo(MovingElement& hero, glm::ivec2 coords) { At(coords).AddElement(hero); }
    /// The regions he has chosen, found out by starting his next turn.
    std::string Chosen() {
        // Spawn is followed by PrepareAttack, so one EndTurn makes him choose, whatever step he
        // was at.
        Context().currentPattern = Pattern::Spawn;
        EndTurn();
        std::string chosen;
        // Both lists have the same order, so index i means the same region in each. "Region3" adds
        // "3", and no choice leaves the string empty.
        for (size_t i = 0; i < behaviour.regions.size(); ++i)
            if (Context().regions[i].phase == AttackRegionPhase::Preparing)
                chosen += behaviour.regions[i].regionId.back();
        return chosen;
    }
};

TEST_F(VelloquetBossBehaviourTest, AimsStrikesAndBuildsAMazeAndAHitBringsTheNextMaze) {
    Begin();
    EXPECT_EQ(Context().currentPattern, Pattern::Spawn) << "two steps before the heroes' first turn";
    const struct {
        bool isHurt;
        Pattern expected;
        int marks;
    } turns[] = {{false, Pattern::PrepareAttack, 12}, {false, Pattern::Attack, 0},
                 {false, Pattern::MazeSpawn, 0},      {false, Pattern::PrepareAttack, 12},
                 {true, Pattern::MazeSpawn, 0},       {false, Pattern::PrepareAttack, 12}};
    for (const auto& turn : turns) {
        // A hit after aiming wipes the 12 marks and leads to MazeSpawn in place of Attack, so Quib
        // loses nothing that turn.
        if (turn.isHurt) {
            EXPECT_EQ(Hurt(true), DamageResult::Damaged);
            EXPECT_EQ(MarkCount(), 12) << "that was only a question";
            EXPECT_EQ(Hurt(), DamageResult::Damaged);
            EXPECT_EQ(MarkCount(), 0);
        }
        const int before = HitpointsLost(*quib);
        EndTurn();
        EXPECT_EQ(Context().currentPattern, turn.expected) << &turn - turns;
        EXPECT_EQ(MarkCount(), turn.marks) << &turn - turns;
        EXPECT_EQ(HitpointsLost(*quib) - before, turn.expected == Pattern::Attack ? 10 : 0) << &turn - turns;
    }
}

TEST_F(VelloquetBossBehaviourTest, AimsAtTheSideWhereSomebodyStands) {
    Begin();
    // The side regions cover columns 0 to 2 and 4 to 6. From column 3 both are one column away, so
    // the left one wins. Column 7 is one away from the right region and five from the left.
    const struct {
        glm::ivec2 quib, guest;
        bool areVisible;
        std::string expected;
    } cases[] = {
        {{1, 3}, {5, 3}, true, "1"},  // heroes on both sides: the left one comes first
        {{3, 3}, {5, 3}, true, "3"},
        {{3, 3}, {7, 6}, true, "1"},  // nobody on either: the nearer one, or the left one
        {{7, 3}, {7, 6}, true, "3"},
        {{1, 3}, {5, 3}, false, "2"},
    };
    for (const auto& one : cases) {
        // Only the areas are kept, so no phase or turn count from the case before can sway the
        // choice.
        Context().regions = {{.area = areas[0]}, {.area = areas[1]}, {.area = areas[2]}};
        MoveTo(*quib, one.quib);
        MoveTo(*guest, one.guest);
        // The loop doesn't take the buffs off again, so the case with hidden heroes has to be the
        // last.
        for (PlayerElement* hero : {quib.Get(), guest.Get()})
            if (!one.areVisible) InvisibilityBuffConfig().AddBuff(*hero);
        EXPECT_EQ(Chosen(), one.expected) << &one - cases;
    }
    Context().regions[0].phase = AttackRegionPhase::Recharging;
    Context().regions[0].remainingTurns = 9;
    // The last case left the middle region Preparing, and Chosen would report that as a new
    // choice.
    Context().regions[1].phase = Context().regions[2].phase = AttackRegionPhase::Idle;
    quib->GetBuff<InvisibilityBuff>()->Expire();
    MoveTo(*guest, {7, 6});
    EXPECT_EQ(Chosen(), "") << "one side rests, and nobody is on the other";
}

TEST_F(VelloquetBossBehaviourTest, AStruckRegionIsFullOfBlockersAndThenRests) {
    behaviour.blocker = &MakeTemplate("Blocker");
    behaviour.regions[0].blockTurns = 1;
    behaviour.regions[0].rechargeTurns = 1;
    Begin();
    const auto& region = Context().regions[0];
    // Preparing, Blocking and Recharging take one turn each, as their lengths are all 1 here. The
    // 12 blockers match the region's 3 by 4 cells, and afterwards they go to the pool instead of
    // being destroyed.
    const struct {
        AttackRegionPhase phase;
        size_t blockers, pooled;
    } turns[] = {{AttackRegionPhase::Preparing, 0, 0},
                 {AttackRegionPhase::Blocking, 12, 0},
                 {AttackRegionPhase::Recharging, 0, 12},
                 {AttackRegionPhase::Idle, 0, 12}};
    Ref<CellElement> first;
    for (const auto& turn : turns) {
        EndTurn();
        EXPECT_EQ(region.phase, turn.phase) << &turn - turns;
        EXPECT_EQ(region.blockers.size(), turn.blockers) << &turn - turns;
        EXPECT_EQ(Context().blockerPool.size(), turn.pooled) << &turn - turns;
        if (!region.blockers.empty()) first = region.blockers.front();
        if (first) EXPECT_EQ(first->MainCell(), turn.blockers ? &At({0, 2}) : nullptr) << &turn - turns;
    }
    // This skips the maze step: one turn aims, and the next strikes and fills the region from the
    // pool.
    Context().currentPattern = Pattern::Spawn;
    EndTurn();
    EndTurn();
    EXPECT_EQ(region.blockers.front(), first) << "they are taken into use again";
    Hurt();
    EXPECT_EQ(region.phase, AttackRegionPhase::Idle);
    // The hit resets the phase at once, but the blocker still stands on its cell at this point.
    EXPECT_EQ(first->MainCell(), &At({0, 2}));
}

TEST_F(VelloquetBossBehaviourTest, EachMazeReplacesTheLastOneAndSparesTheHeroes) {
    using enum MazeGenerator::MazeSides;
    // With these settings each maze would have a wall at Quib's cell (2, 2), which the error check
    // at the end of the loop relies on.
    behaviour.maze = {
        .outerSides = LeftClosed | RightClosed, .wallDistance = {2, 2}, .doorSize = 1, .removedChance = 0};
    bush->Owner().Add<Rustling>();
    auto& place = Place<SpyBossWallGroupElement>({7, 0});
    place.wallElements = &bush->Owner();
    Begin();
    std::vector<Ref<CellElement>> last;
    for (int i = 0; i < 5; ++i) {
        // A copy, because the next maze replaces the list in the context, and the old references
        // are needed to see that their walls are gone.
        const auto walls = Context().mazeWalls;
        EXPECT_FALSE(walls.empty());
        for (const Ref<CellElement>& wall : walls) {
            const glm::ivec2 coords = wall->MainCell()->coords;
            EXPECT_TRUE(coords.x <= 6 && 2 <= coords.y && coords.y <= 5) << coords.x << ", " << coords.y;
            EXPECT_NE(coords, quib->MainCell()->coords);
        }
        for (const Ref<CellElement>& old : last)
            EXPECT_FALSE(old) << "it is gone";
        last = walls;
        last.push_back(At({7, 0}).Elements().back());
        EXPECT_NE(last.back(), &place);
        // Attack is followed by MazeSpawn, so a single turn brings the next maze.
        Context().currentPattern = Pattern::Attack;
        EndTurn();
        EXPECT_GE(std::exchange(Rustling::finished, 0), int(last.size()));
        EXPECT_NE(TakeErrors(), "") << "all of these have a wall where Quib stands, and none is built there";
    }
}

TEST_F(VelloquetBossBehaviourTest, WhereAWallIsBrokenHeroesCanStandAndNoneComesBackOnTopOfThem) {
    // The walls are copied from the bush, so each gets 10 hitpoints and one blow of 10 breaks it.
    bush->Owner().Add<HitpointsModule>(
        [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 10; });
    auto& place = Place<SpyBossWallGroupElement>({7, 0});
    place.wallElements = &bush->Owner();
    Begin();
    boss->OnRecreateMaze();
    // This has to hold before the blow below, for without a wall back() would be the place itself.
    ASSERT_EQ(At({7, 0}).ElementCount(), 2);
    EXPECT_FALSE(quib->CanTraverseCell(At({7, 0})));
    At({7, 0}).Elements().back()->ReceiveAttack({.damage = 10});
    ASSERT_TRUE(quib->CanTraverseCell(At({7, 0})));
    MoveTo(*quib, {7, 0});
    boss->OnRecreateMaze();
    EXPECT_EQ(At({7, 0}).ElementCount(), 2) << "the place and Quib";
    MoveTo(*quib, {6, 0});
    boss->OnRecreateMaze();
    EXPECT_FALSE(quib->CanTraverseCell(At({7, 0})));
}

}  // namespace
}  // namespace quib
