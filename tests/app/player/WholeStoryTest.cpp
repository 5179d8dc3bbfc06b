#include "app/HouseVisitTest.h"
#include "game/catalog/RoomAsset.h"

namespace quib {
namespace {

/// The whole game from the splash to the credits, the way players go through it. Nothing is skipped, and each
/// level is won by fighting. Reports where the player gets stuck.
class WholeStoryTest : public HouseVisitTest {
protected:
    /// After a defeat he tries again, a bit wiser.
    void WinLevel(const BattleLevel& level) {
        SCOPED_TRACE(level.blueprint.path);
        constexpr int patience = 8;
        for (int attempt = 1; attempt <= patience; ++attempt) {
            ASSERT_GE(WaitFor(level.blueprint.path), 0) << "nothing leads into it";
            SkilledPlayer player(attempt);
            const Result result = PlayLevel(player);
            std::printf("%-24s %s after %d turns, %d hitpoints left\n", level.blueprint.path.c_str(),
                        result.end == End::Won ? "won" : "not won", result.turns, result.hitpoints);
            ASSERT_NE(result.end, End::Hangs);
            if (result.end == End::Won) return;
            if (result.end == End::Open) {  // he is stuck, and starts again
                EnterLevel(const_cast<BattleLevel&>(level));
                continue;
            }
            const Ref<Battleground> battle = Battleground::Main();
            for (int frame = 0; frame < 2000 && battle && battle->IsLevelEnding(); ++frame)
                run->RunFrames(1);
        }
        FAIL() << "can't be won";
    }

    void WinChapter(const BattleChapter& chapter) {
        for (const Ref<BattleLevel>& level : chapter.levels) {
            WinLevel(*level);
            if (HasFatalFailure()) return;
        }
        ASSERT_GE(WaitFor(chapter.returnTo.room->roomScene.path), 0) << "the chapter doesn't end";
        CloseMenus();
        EXPECT_TRUE(Save().IsChapterCompleted(chapter.identifier));
        std::string errors = run->TakeErrors();
        const std::string_view crowded = "Ghost has no free cell to reveal itself\n";  // a matter of luck
        while (errors.find(crowded) != errors.npos)
            errors.erase(errors.find(crowded), crowded.size());
        EXPECT_EQ(errors, "");
    }
};

TEST_F(WholeStoryTest, IsWonFromTheSplashToTheCredits) {
    StartGame();
    ASSERT_GT(WaitFor("scenes/title.json"), 0);
    Press("New game");
    const auto& story = *Assets::Get<HouseStory>("game/house.json");
    for (const HouseStory::Chapter& chapter : story.chapters) {
        SCOPED_TRACE(chapter.chapter->identifier);
        if (&chapter != &story.chapters.front()) ASSERT_EQ(Enter(chapter), "");
        WinChapter(*chapter.chapter);
        if (HasFatalFailure()) return;
    }
    ASSERT_EQ(GoTo(story.ending.in.room), "");
    Thing(story.ending.in.thing)->OnInteract(false);
    ASSERT_GE(WaitFor("scenes/credits.json"), 0);
    run->RunFrames(60 * 50);  // the length of the credits
    ASSERT_GE(WaitFor(story.ending.returnTo.room->roomScene.path), 0);
    EndGame();
}

}  // namespace
}  // namespace quib
