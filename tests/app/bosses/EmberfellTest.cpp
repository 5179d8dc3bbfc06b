#include "app/bosses/BossLevelTest.h"

namespace quib {
namespace {

class EmberfellTest : public BossLevelTest {};

TEST_F(EmberfellTest, IsBeatenByWhoComesBackAfterEachSneeze) {
    Enter("hell-5");
    EXPECT_GT(MarkCount(), 0) << "he takes a breath";
    int turns = 0, sneezes = 0;
    for (; turns < 30 && !battle->IsLevelEnding(); ++turns) {
        for (const Ref<PlayerElement>& hero : battle->heroes.All())
            SendBelowBoss(*hero);
        const int row = battle->QuibPlayer()->GhostOrOwnCell()->coords.y;
        EndTurn();
        sneezes += !battle->IsLevelEnding() && battle->QuibPlayer()->MainCell()->coords.y < row - 3;
    }
    EXPECT_EQ(sneezes, 2);
    ExpectVictory(turns, "scenes/adventure.json");
}

}  // namespace
}  // namespace quib
