#include "app/player/PlayerTest.h"
#include "app/player/SimplePlayer.h"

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
            SkilledPlayer player(attempt);
            result = Play(*level, player);
            EXPECT_NE(result.end, End::Hangs);
        }
        EXPECT_EQ(result.end, End::Won);
        for (const SimplePlayer::Kind kind : {SimplePlayer::Stander, SimplePlayer::Idle}) {
            if (GetParam() == 0) continue;
            SimplePlayer simplePlayer(kind);
            EXPECT_NE(Play(*level, simplePlayer, 15).end, End::Won) << "by player " << kind;
        }
        EXPECT_EQ(run->TakeErrors(), "");
    }
    EndGame();
}

INSTANTIATE_TEST_SUITE_P(Chapter, LevelsTest, testing::Range(0, 10));

}  // namespace
}  // namespace quib
