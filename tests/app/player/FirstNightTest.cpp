#include "app/player/PlayerTest.h"
#include "game/save/SaveKeeper.h"

namespace quib {
namespace {

using FirstNightTest = PlayerTest;

/// From the splash to the bedroom, the way players get there.
TEST_F(FirstNightTest, TheFirstNightIsWonByFighting) {
    StartGame();
    ASSERT_GT(WaitFor("scenes/title.json"), 0);
    Press("New game");
    SkilledPlayer player(1);
    for (int level = 1; level <= 5; ++level) {
        SCOPED_TRACE(level);
        ASSERT_GT(WaitFor("levels/tutorial-" + std::to_string(level) + ".json"), 0);
        ASSERT_EQ(PlayLevel(player).end, End::Won);
    }
    EXPECT_GT(WaitFor("scenes/bedroom.json"), 0);
    EXPECT_TRUE(SaveKeeper::Current().Save()->IsChapterCompleted("Tutorial"));
    EndGame();
}

TEST_F(FirstNightTest, TheGameCanBeLeftFromAnExit) {
    EnterBedroom();
    EnterLevel(*Catalog::Current().Settings()->chapters.at(0)->levels.at(1));
    SkilledPlayer player(1);
    ASSERT_EQ(PlayLevel(player).end, End::Won);
    GameManager::Current().LoadStartScene();
    EXPECT_GT(WaitFor("scenes/title.json"), 0);
    EndGame();
}

}  // namespace
}  // namespace quib
