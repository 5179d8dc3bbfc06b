#include "app/player/PlayerTest.h"
#include "app/player/Simpleton.h"

namespace quib {
namespace {

/// Every level can be won, but from the second chapter on not just by ending turns. `tools/levels` measures
/// how hard they are.
class LevelsTest : public PlayerTest, public testing::WithParamInterface<int> {
protected:
    Result Play(BattleLevel& level, Player& player, int mostTurns = 40) {
        run->world.random.Seed(1);
        EnterLevel(level);
        return PlayLevel(player, mostTurns);
    }
};

TEST_P(LevelsTest, AreWonByThinkingAndNotByStandingStill) {
    EnterBedroom();
    for (const Ref<BattleLevel>& level : Catalog::Current().Settings()->chapters.at(GetParam())->levels) {
        SCOPED_TRACE(level->blueprint.path);
        constexpr int patience = 5;
        Result result;
        for (int attempt = 1; attempt <= patience && result.end != End::Won; ++attempt) {
            Gamer gamer(attempt);
            result = Play(*level, gamer);
            EXPECT_NE(result.end, End::Hangs);
        }
        EXPECT_EQ(result.end, End::Won);
        for (const Simpleton::Kind kind : {Simpleton::Stander, Simpleton::Idle}) {
            if (GetParam() == 0) continue;
            Simpleton simpleton(kind);
            EXPECT_NE(Play(*level, simpleton, 15).end, End::Won) << "by player " << kind;
        }
        EXPECT_EQ(run->TakeErrors(), "");
    }
    EndGame();
}

INSTANTIATE_TEST_SUITE_P(Chapter, LevelsTest, testing::Range(0, 10));

}  // namespace
}  // namespace quib
