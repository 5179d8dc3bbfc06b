/*
 * Checks that a spawner stops at its limit and fills up again after a loss. One chick is built on
 * the grid and then switched off, to serve as the template for what the hole sends out. Turns run
 * through EndTurn, and the monsters are counted between them.
 */
#include "battle/enemies/spawners/SpawnerElement.h"

#include "battle/enemies/EnemyTest.h"

namespace quib {
namespace {

using SpawnerElementTest = EnemyTest;

TEST_F(SpawnerElementTest, AHoleOnlySendsMoreWhenTooFewAreLeft) {
    EnemyElement& chick = PlaceMonster({0, 7}, [](EnemyElement& chick) {
        chick.stepsPerTurn = 0;
        chick.Owner().Add<EnemyProximityDetectionModule>();
    });
    chick.Owner().SetActive(false);
    auto& hole = Object::Create("Hole", &grid->Owner()).Add<SpawnerElement>([&](SpawnerElement& hole) {
        hole.spawnElements = {&chick.Owner()};
        hole.spawnOffsets = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};
        hole.spawnPerTurn = {1, 1};
        hole.spawnLimits = {{.element = &chick.Owner(), .spawnLimit = 2}};
    });
    At({4, 6}).AddElement(hole);
    const auto monsters = [&] { return battle.AllOf<EnemyElement>(); };
    // At one spawn a turn, five turns would give five monsters, and there are four offsets to put
    // them on, so it is the limit of 2 that holds.
    for (int turn = 0; turn < 5; ++turn)
        EndTurn();
    ASSERT_EQ(monsters().size(), 2u);
    EXPECT_FALSE(monsters()[0]->Proximity()->IsAlerted()) << "its template decides whether it sleeps";
    monsters()[0]->ReceiveAttack({.damage = 100});
    RunFrames(2);
    ASSERT_EQ(monsters().size(), 1u);
    EndTurn();
    EndTurn();
    EXPECT_EQ(monsters().size(), 2u);
}

}  // namespace
}  // namespace quib
