/*
 * Follows an exploding cube through its countdown: with two turns set, the first passes quietly,
 * the second shows the marks and the third brings the blast.
 */
#include "battle/enemies/elements/ExplodingCubeElement.h"

#include "battle/enemies/EnemyTest.h"

namespace quib {
namespace {

using ExplodingCubeElementTest = EnemyTest;

/// The marks give players a turn to get away.
TEST_F(ExplodingCubeElementTest, MarksItsBlastOneTurnAhead) {
    grid->markTemplates.attackMarks = {{.minDamage = 1, .mark = &Object::Create("Mark")}};
    auto& cube = Object::Create("Cube", &grid->Owner()).Add<ExplodingCubeElement>([](auto& cube) {
        cube.explosionTurns = 2;
        cube.explosionDamage = 9;
    });
    At({2, 3}).AddElement(cube);
    const Ref<ExplodingCubeElement> left = &cube;
    // The lambda reads the cube itself, so it may be called only while the cube exists.
    const auto markedCells = [&] { return cube.marks.EnumerateMarks(MarkTag::Attack).size(); };
    EndTurn();
    EXPECT_EQ(markedCells(), 0);
    EndTurn();
    // Five marks fit the cube's cell and its four neighbours, one of them Quib's.
    EXPECT_EQ(markedCells(), 5);
    EXPECT_EQ(HitpointsLost(*quib), 0);
    EndTurn();
    EXPECT_FALSE(left);
    EXPECT_EQ(HitpointsLost(*quib), 9);
    EXPECT_EQ(HitpointsLost(*guest), 0);
}

}  // namespace
}  // namespace quib
