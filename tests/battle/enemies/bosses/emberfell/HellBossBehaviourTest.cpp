/*
 * Checks which columns the boss marks, whom the fire burns a turn later and where his monsters
 * appear. The fixture places him with one phase; tests tune it and call Begin, which already marks
 * the lanes, and the next EndTurn burns them. Where the choice is random, a test repeats it 20
 * times and collects the outcomes.
 */
#include "battle/enemies/bosses/emberfell/HellBossBehaviour.h"

#include <set>

#include "battle/enemies/bosses/BossTest.h"
#include "battle/enemies/bosses/emberfell/HellBossElement.h"

namespace quib {
namespace {

/// He stands at (3, 7); Quib is in column 2, the guest in column 6.
class HellBossBehaviourTest : public BossTest {
protected:
    void SetUp() override {
        BossTest::SetUp();
        grid->markTemplates.attackMarks = {{.mark = &Object::Create("Mark")}};
        behaviour.attackDamage = 20;
        behaviour.attackDamageType = DamageType::Burn;
        behaviour.bossXAttackRange = {0, 7};
        behaviour.phases.emplace_back();
        behaviour.phases[0].maxHitpoints = 1;
        boss = &PlaceBoss<HellBossElement>({3, 7}, behaviour);
    }
    // Counts a lane by its mark in row 0. A multiset keeps a column that is marked twice, which a
    // set would hide.
    std::multiset<int> MarkedColumns() const {
        std::multiset<int> columns;
        for (const Ref<CellMark>& mark : boss->marks.EnumerateMarks(MarkTag::Attack))
            if (mark->cell->coords.y == 0) columns.insert(mark->cell->coords.x);
        return columns;
    }

    HellBossBehaviour behaviour;
    Ref<HellBossElement> boss;
};

TEST_F(HellBossBehaviourTest, BurnsTheLanesThatHeHasMarkedATurnAhead) {
    behaviour.phases[0].numberOfAttacks = 2;
    Begin();
    EXPECT_EQ(MarkedColumns(), (std::multiset{2, 6}));
    // He leaves column 6 after it has been marked. The fire still goes where the marks are, and
    // the next aim follows him to column 5.
    At({5, 6}).AddElement(*guest);
    EndTurn();
    EXPECT_EQ(HitpointsLost(*quib), 20);
    EXPECT_EQ(HitpointsLost(*guest), 0) << "he has stepped aside";
    EXPECT_TRUE(MarkedColumns().empty());
    EndTurn();
    EXPECT_EQ(MarkedColumns(), (std::multiset{2, 5}));
    EXPECT_EQ(HitpointsLost(*quib), 20);
}

TEST_F(HellBossBehaviourTest, AimsAtOneHeroOrAtBothAndThenAnywhere) {
    // If both heroes are equally likely, 20 tries miss one of them about once in 2^19 runs.
    std::set<int> aimedAt;
    for (int i = 0; i < 20; ++i) {
        Begin();
        ASSERT_EQ(MarkedColumns().size(), 1u);
        aimedAt.insert(*MarkedColumns().begin());
    }
    EXPECT_EQ(aimedAt, (std::set{2, 6}));
    behaviour.phases[0].numberOfAttacks = 3;
    // Both heroes now share column 2, which must give one lane and not two; the other two lanes go
    // elsewhere.
    At({2, 5}).AddElement(*guest);
    Begin();
    const auto columns = MarkedColumns();
    EXPECT_EQ(std::set(columns.begin(), columns.end()).size(), 3u) << "each another one";
    EXPECT_EQ(columns.count(2), 1u);
    // More lanes than the 8 columns of the board, so the number has to be cut.
    behaviour.phases[0].numberOfAttacks = 30;
    Begin();
    EXPECT_EQ(MarkedColumns().size(), 8u) << "there are no more";
}

TEST_F(HellBossBehaviourTest, MarksWideLanesButTheFireOnlyTakesTheirFirstColumn) {
    behaviour.attackWidth = 2;
    // Low damage, so that the heroes last through 20 rounds.
    behaviour.attackDamage = 1;
    std::set<bool> haveBeenBurnt;
    for (int i = 0; i < 20; ++i) {
        Begin();
        const auto columns = MarkedColumns();
        ASSERT_EQ(columns.size(), 2u);
        PlayerElement& aimedAt = columns.contains(2) ? *quib : *guest;
        const int before = HitpointsLost(aimedAt);
        EndTurn();
        const bool isBurnt = HitpointsLost(aimedAt) > before;
        // With Quib in column 2, marks on 2 and 3 burn him, while marks on 1 and 2 leave him
        // unharmed. Both outcomes have to turn up in the loop.
        EXPECT_EQ(isBurnt, aimedAt.MainCell()->coords.x == *columns.begin());
        haveBeenBurnt.insert(isBurnt);
    }
    EXPECT_EQ(haveBeenBurnt.size(), 2u);
}

TEST_F(HellBossBehaviourTest, AHitCancelsHisAttack) {
    Begin();
    // A probe just asks for the result, so it must not cost him his aim.
    for (const DamageType type : {DamageType::Regular, DamageType::Clean})
        EXPECT_EQ(boss->ReceiveAttack({.damage = 10, .damageType = type, .isProbe = true}),
                  DamageResult::None);
    EXPECT_FALSE(MarkedColumns().empty());
    boss->ReceiveAttack({.damage = 10});
    EXPECT_TRUE(MarkedColumns().empty());
    EndTurn();
    EXPECT_FALSE(MarkedColumns().empty()) << "he takes another breath";
    EXPECT_EQ(HitpointsLost(*quib) + HitpointsLost(*guest), 0);
}

TEST_F(HellBossBehaviourTest, CallsMonstersBetweenTheHeroesAndHim) {
    Object& monster = Object::Create("Monster");
    monster.SetActive(false);
    monster.Add<EnemyElement>();
    // Columns 3 to 5 and rows 3 to 4 make 6 cells, just enough for six monsters. Row 4 is his row
    // 7 minus the distance of 3.
    behaviour.phases[0].monsterSpawnCount = 6;
    behaviour.phases[0].spawnElements = {&monster};
    behaviour.bossXAttackRange = {3, 5};
    behaviour.playerSpawnDistance = {1, 2};
    behaviour.spawnBossMinYDistance = 3;
    behaviour.spawnPlayerMinDistance = 0;
    Begin();
    EndTurn();
    int count = 0;
    for (const Ref<EnemyElement>& one : battle.AllOf<EnemyElement>()) {
        // He is an enemy too and must not be counted.
        if (one == boss) continue;
        ++count;
        const glm::ivec2 place = one->MainCell()->coords;
        EXPECT_TRUE(3 <= place.x && place.x <= 5 && 3 <= place.y && place.y <= 4) << place.x << place.y;
    }
    EXPECT_EQ(count, 6);
}

}  // namespace
}  // namespace quib
