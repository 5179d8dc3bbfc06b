#include "app/bosses/BossLevelTest.h"

namespace quib {
namespace {

class EmberfellTest : public BossLevelTest {
protected:
    void SendBelowHim(PlayerElement& hero) {
        std::vector<glm::ivec2> cells;
        for (const Ref<Cell>& cell : boss->AllCells())
            cells.push_back(cell->coords);
        constexpr glm::ivec2 below[] = {GridTraversal::Down};
        SendTo(hero, cells, below);
    }
};

TEST_F(EmberfellTest, IsBeatenByWhoComesBackAfterEachSneeze) {
    Enter("hell-5");
    EXPECT_GT(MarkCount(), 0) << "he takes a breath";
    int turns = 0, sneezes = 0;
    for (; turns < 30 && !battle->IsLevelEnding(); ++turns) {
        for (const Ref<PlayerElement>& hero : battle->heroes.All())
            SendBelowHim(*hero);
        const int row = battle->QuibPlayer()->GhostOrOwnCell()->coords.y;
        EndTurn();
        sneezes += !battle->IsLevelEnding() && battle->QuibPlayer()->MainCell()->coords.y < row - 3;
    }
    EXPECT_EQ(sneezes, 2);
    ExpectVictory(turns, "scenes/adventure.json");
}

}  // namespace
}  // namespace quib
