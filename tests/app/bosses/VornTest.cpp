/*
 * Tests vorn-5, first turn by turn and then as a whole fight. The first test follows her cycle in
 * order, so its turns can't be swapped: marked lanes strike, monsters are called, new lanes are
 * marked.
 */
#include "app/bosses/BossLevelTest.h"

namespace quib {
namespace {

class VornTest : public BossLevelTest {};

TEST_F(VornTest, HitsTheCellsSheHasMarked) {
    Enter("vorn-5");
    const BaseBossBehaviour& behaviour = *boss->BossBehaviour();
    EXPECT_TRUE(behaviour.deathAnimation.IsSet()) << "so says her profile";
    EXPECT_EQ(behaviour.Phases().size(), 3u) << "so says the level";
    const int before = HitpointsLeft();
    std::vector<Ref<Cell>> marked;
    for (const Ref<CellMark>& mark : boss->marks.EnumerateMarks(MarkTag::Attack))
        marked.push_back(mark->cell);
    // Three lanes of seven cells each, 21 in all.
    ASSERT_EQ(marked.size(), 3u * 7);
    int inLanes = 0;
    for (const Ref<PlayerElement>& hero : battle->heroes.All())
        inLanes += std::ranges::find(marked, hero->MainCell()) != marked.end();
    EXPECT_GE(inLanes, 1) << "she aims at the one on the right";
    EndTurn(true);
    // Each hero who stood on a marked cell costs 30: one makes 30, two make 60.
    EXPECT_EQ(HitpointsLeft(), before - 30 * inLanes);
    EXPECT_EQ(MarkCount(), 0);
    const size_t elements = battle->AllElements().size();
    EndTurn(true);
    EXPECT_EQ(battle->AllElements().size(), elements + 2) << "she has called monsters";
    EndTurn(true);
    EXPECT_EQ(MarkCount(), 3 * 7);
    boss->ReceiveAttack({.damage = 1, .attacker = battle->QuibPlayer()});
    EXPECT_EQ(MarkCount(), 0) << "that has spoiled her aim";
    EndGame();
}

TEST_F(VornTest, IsBeatenByStayingBelowHer) {
    Enter("vorn-5");
    int turns = 0, phases = 1;
    for (int phase = 0; turns < 20 && !battle->IsLevelEnding(); ++turns) {
        for (const Ref<PlayerElement>& hero : battle->heroes.All())
            SendBelowBoss(*hero);
        battle->MainPlayer()->Hitpoints()->Heal(100);  // these players ignore all dangers
        EndTurn();
        // `exchange` stores the new phase and hands back the old one, so a change adds 1. Starting
        // from 1, the changes 0 to 1 and 1 to 2 make 3. The boss may be gone after the turn, hence
        // the check.
        if (boss) phases += std::exchange(phase, boss->CurrentBossPhase()) != boss->CurrentBossPhase();
    }
    EXPECT_EQ(phases, 3);
    ExpectVictory(turns, "scenes/garden.json");
}

}  // namespace
}  // namespace quib
