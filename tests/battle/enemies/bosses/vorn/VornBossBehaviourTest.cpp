/*
 * Checks how a boss made of a head and two claws moves above a hero and aims down his column. One
 * test watches frame by frame how the three parts set off one after another. The other counts
 * marks to follow her turns and what a hit does to them. The claws' partName must match the names
 * given in behaviour.
 */
#include "battle/enemies/bosses/vorn/VornBossBehaviour.h"

#include "battle/enemies/bosses/BossPartElement.h"
#include "battle/enemies/bosses/BossTest.h"
#include "engine/basics/Time.h"

namespace quib {
namespace {

/// She starts above column 3, and the rightmost hero stands in column 6.
class VornBossBehaviourTest : public BossTest {
protected:
    void SetUp() override {
        BossTest::SetUp();
        grid->markTemplates.attackMarks = {{.mark = &Object::Create("Mark")}};
        behaviour.leftClawName = "left";
        behaviour.rightClawName = "right";
        behaviour.movementRange = {0, 7};
        behaviour.moveHeadOverlap = behaviour.moveClawOverlap = 0.5f;
        behaviour.phases.emplace_back();
        behaviour.phases.front().maxHitpoints = 1;
        boss = &PlaceBoss({3, 7}, behaviour);
        boss->moveSpeed = 2;
        left = &PlaceClaw("left", {2, 7});
        right = &PlaceClaw("right", {4, 7});
    }
    BossPartElement& PlaceClaw(const char* name, glm::ivec2 coords) {
        auto& claw = Place<BossPartElement>(coords);
        claw.partName = name;
        // This is ten times the head's speed, so a delay taken from the claws' own travel time
        // would clearly miss the expected one.
        claw.moveSpeed = 20;
        claw.Owner().transform.SetLocalPosition(grid->LocalPointForCell(coords));
        return claw;
    }
    size_t MarkCount() const { return boss->marks.EnumerateMarks(MarkTag::Attack).size(); }

    VornBossBehaviour behaviour;
    Ref<BossElement> boss;
    Ref<BossPartElement> left, right;
};

TEST_F(VornBossBehaviourTest, PushesOffWithTheClawThatIsBehind) {
    const Ref<MovingElement> movers[] = {left, boss, right};
    const int from[] = {2, 3, 4};
    float starts[] = {0, 0, 0};
    battle.StartLevel(*grid);
    while (battle.CurrentPhase() != Phase::PlayerPlanification) {
        RunFrames(1);
        // Keeps the time of the first frame in which a part has left its starting point; 0 means
        // it hasn't moved yet.
        for (int i = 0; i < 3; ++i)
            if (starts[i] == 0 &&
                movers[i]->Owner().transform.LocalPosition().x != grid->LocalPointForCell({from[i], 7}).x)
                starts[i] = float(world.time.Now());
    }
    // She goes from column 3 to column 6. With a cell size of 1 and speed 2 that takes 1.5
    // seconds, and at an overlap of 0.5 the next part starts after 0.75.
    constexpr int way = 3;
    const float time = grid->cellSize * way / boss->moveSpeed;
    EXPECT_NEAR(starts[1] - starts[0], time / 2, 0.05f);
    EXPECT_NEAR(starts[2] - starts[1], time / 2, 0.05f);
    for (int i = 0; i < 3; ++i)
        EXPECT_EQ(movers[i]->MainCell()->coords, glm::ivec2(from[i] + way, 7));
    EXPECT_EQ(MarkCount(), 7) << "all below her";
}

TEST_F(VornBossBehaviourTest, AimsAgainAtOnceInHerLastStage) {
    behaviour.phases.push_back(behaviour.phases.front());
    behaviour.phases.back().maxHitpoints = 0.5f;
    behaviour.phases.back().spawnAndPrepare = true;
    Begin();
    EXPECT_EQ(MarkCount(), 7);
    boss->ReceiveAttack({.damage = 50, .attacker = quib});
    EXPECT_EQ(MarkCount(), 0) << "her aim is spoilt, so she calls now";
    // With spawnAndPrepare set, one turn is enough to call and aim again. Left alone, she then
    // aims and strikes by turns: 7 marks, 0, and 7 again.
    EndTurn();
    EXPECT_EQ(MarkCount(), 7);
    boss->ReceiveAttack({.damage = 1, .attacker = quib});
    EXPECT_EQ(MarkCount(), 0) << "any hit does that, each time";
    EndTurn();
    EXPECT_EQ(MarkCount(), 7);
    EndTurn();
    EXPECT_EQ(MarkCount(), 0) << "she has struck";
    EndTurn();
    EXPECT_EQ(MarkCount(), 7);
}

}  // namespace
}  // namespace quib
