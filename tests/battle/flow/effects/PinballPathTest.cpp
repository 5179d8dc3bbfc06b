/*
 * A pinball flies to the right from the cell beside Quib, and its route is compared as text. The
 * fixture holds one effect whose settings the tests may change between flights. They put springs
 * or blocks in the way or take floor away, then ask for the route, either as a mere question or
 * with real strikes.
 */
#include "battle/flow/effects/PinballPath.h"

#include "battle/flow/HeroTest.h"
#include "battle/flow/LevelStatistics.h"
#include "battle/flow/effects/CE_pinball.h"
#include "battle/grid/elements/IReboundWall.h"

namespace quib {
namespace {

// Swapping x and y turns a flight to the right, (1, 0), into one upwards, (0, 1).
struct Spring : CellElement, IReboundWall {
    glm::ivec2 Rebound(glm::ivec2 direction) const override { return {direction.y, direction.x}; }

    BOOST_DESCRIBE_CLASS(Spring, (CellElement), (), (), ())
};
REGISTER_COMPONENT(Spring)

class PinballPathTest : public HeroTest {
protected:
    PinballPathTest() {
        effect.damage = 10;
        effect.maxDistance = 16;
        effect.blockedBy = Blocking::Attack;
    }

    // With 0 hitpoints the block gets no HitpointsModule at all, so no damage can clear it out of
    // the way and the ball bumps into it.
    CellElement& PlaceBlock(glm::ivec2 coords, int hitpoints) {
        CellElement& block = Place<DyingElement>(coords);
        block.blocking = Blocking::Attack;
        if (hitpoints > 0)
            block.Owner().Add<HitpointsModule>(
                [&](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = hitpoints; });
        block.SetEnabled(false);  // modules are looked up on enabling
        block.SetEnabled(true);
        At(coords).AddElement(block);
        return block;
    }
    /// The flight from Quib's cell, (2, 2), to the right, with "!" for bumps: "3,2 4,2 4,3!".
    std::string Way(PinballPath::Strikes strikes = PinballPath::Strikes::No) {
        PinballPath path(effect, *quib, {3, 2}, {1, 0}, strikes);
        std::string cells;
        for (auto step = path.Next(); step; step = path.Next())
            cells += (cells.empty() ? "" : " ") + std::to_string(step->cell->coords.x) + "," +
                     std::to_string(step->cell->coords.y) + (step->isBump ? "!" : "");
        return cells;
    }

    CE_pinball effect;
};

TEST_F(PinballPathTest, EndsAtTheEdgeAtWallsAndWhenItIsLongEnough) {
    EXPECT_EQ(Way(), "3,2 4,2 5,2 6,2 7,2");
    // The distance counts visited cells, and the cell of a bump is one of them.
    effect.maxDistance = 2;
    EXPECT_EQ(Way(), "3,2 4,2");
    PlaceBlock({4, 2}, 0);
    EXPECT_EQ(Way(), "3,2 4,2!");
}

TEST_F(PinballPathTest, GoesRoundCornersAndCountsThemOnlyWhenItStrikes) {
    Place<Spring>({5, 2});
    EXPECT_EQ(Way(), "3,2 4,2 5,2 5,3 5,4 5,5 5,6 5,7");
    EXPECT_EQ(battle.Statistics()->bouncesThisLevel, 0);
    Way(PinballPath::Strikes::Yes);
    EXPECT_EQ(battle.Statistics()->bouncesThisLevel, 1);
}

TEST_F(PinballPathTest, CrossesAGapOnlyIfSomethingIsBehindIt) {
    // The ball flies over (4, 2) and (5, 2) because (6, 2) still has floor. Once the row is empty
    // up to the edge, it bumps at the first missing cell.
    At({4, 2}).enabled = At({5, 2}).enabled = false;
    EXPECT_EQ(Way(), "3,2 4,2 5,2 6,2 7,2");
    At({6, 2}).enabled = At({7, 2}).enabled = false;
    EXPECT_EQ(Way(), "3,2 4,2!");
}

TEST_F(PinballPathTest, LooksForFloorAnewBehindACornerOverAGap) {
    Place<Spring>({4, 2});
    // The spring's own cell loses its floor too. The ball still enters it, as there is floor at
    // (5, 2), but after the turn upwards nothing is left in column 4, so it ends at (4, 3).
    for (int y = 2; y < 8; ++y)
        At({4, y}).enabled = false;
    EXPECT_EQ(Way(), "3,2 4,2 4,3!");
}

TEST_F(PinballPathTest, PassesThroughElementsItWouldKill) {
    CellElement& weak = PlaceBlock({4, 2}, 10);
    EXPECT_EQ(Way(), "3,2 4,2 5,2 6,2 7,2");
    EXPECT_EQ(weak.Hitpoints()->Hitpoints(), 10) << "it was only a question";
    EXPECT_EQ(Way(PinballPath::Strikes::Yes), "3,2 4,2 5,2 6,2 7,2");
    // 30 hitpoints outlast the damage of 10, whereas the 10 of the first block did not.
    PlaceBlock({5, 2}, 30);
    EXPECT_EQ(Way(PinballPath::Strikes::Yes), "3,2 4,2 5,2!");
}

}  // namespace
}  // namespace quib
