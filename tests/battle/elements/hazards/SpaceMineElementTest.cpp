#include "battle/elements/hazards/SpaceMineElement.h"

#include "battle/elements/hazards/SpaceMines.h"
#include "battle/flow/HeroTest.h"

namespace quib {
namespace {

class SpaceMineElementTest : public HeroTest {
protected:
    SpaceMineElement& PlaceMine(int turns, int chargeTurns) {
        auto& mine =
            Object::Create("Space mine", &grid->Owner()).Add<SpaceMineElement>([&](SpaceMineElement& mine) {
                mine.turnsToExplosion = turns;
                mine.chargeTurns = chargeTurns;
                mine.graceAfterDeaths = 1;
                mine.graceTurns = 2;
            });
        At({7, 7}).AddElement(mine);
        RunFrames(100);
        return mine;
    }
};

TEST_F(SpaceMineElementTest, CountsTheTurnsAndThenTheLevelIsLost) {
    SpaceMineElement& mine = PlaceMine(3, 1);
    EXPECT_EQ(SpaceMines::Current().ActiveMines().size(), 1);
    EndTurn();
    EXPECT_EQ(mine.RemainingTurns(), 2);
    EXPECT_FALSE(mine.IsCharging());
    EndTurn();
    EXPECT_TRUE(mine.IsCharging());
    EXPECT_FALSE(battle.IsLevelEnding());
    EndTurn();
    EXPECT_TRUE(battle.IsLevelEnding());
    EXPECT_TRUE(quib->IsDepleted());
    EXPECT_TRUE(SpaceMines::Current().ActiveMines().empty());
    At({7, 7}).RemoveElement(mine);
    EXPECT_EQ(PlaceMine(3, 1).RemainingTurns(), 5) << "who has died of one has more time";
}

TEST_F(SpaceMineElementTest, OneThatCannotCountStaysOut) {
    SpaceMineElement& mine = PlaceMine(3, 3);
    EXPECT_FALSE(mine.IsEnabled());
    EndTurn();
    EXPECT_TRUE(SpaceMines::Current().ActiveMines().empty());
    EXPECT_EQ(TakeErrors(),
              "SpaceMineElement: Charge Turns must be at least one turn less than Turns To Explosion\n");
}

}  // namespace
}  // namespace quib
