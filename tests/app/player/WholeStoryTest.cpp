#include "app/HouseVisitTest.h"
#include "game/catalog/RoomAsset.h"

namespace quib {
namespace {

constexpr size_t chapterCount = 9;

/// The whole game from the splash to the credits, the way players go through it. Nothing is skipped, and each
/// level is won by fighting. Reports where the player gets stuck. Each chapter is a test of its own, so that
/// they can run side by side.
class WholeStoryTest : public HouseVisitTest, public testing::WithParamInterface<size_t> {
protected:
    /// Enters the chapter with this number. Those before it count as won.
    void Begin(size_t number) {
        if (number == 0) {
            StartGame();
            ASSERT_GT(WaitFor("scenes/title.json"), 0);
            return Press("New game");
        }
        ASSERT_NO_FATAL_FAILURE(StartInHouse());
        const auto& chapters = Assets::Get<HouseStory>("game/house.json")->chapters;
        for (size_t earlier = 0; earlier < number; ++earlier)
            ASSERT_NO_FATAL_FAILURE(CountAsWon(*chapters[earlier].chapter));
        ASSERT_EQ(Enter(chapters[number]), "");
    }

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

TEST_P(WholeStoryTest, IsWonAndLeadsOn) {
    ASSERT_NO_FATAL_FAILURE(Begin(GetParam()));
    const auto& story = *Assets::Get<HouseStory>("game/house.json");
    ASSERT_EQ(story.chapters.size(), chapterCount);
    ASSERT_NO_FATAL_FAILURE(WinChapter(*story.chapters[GetParam()].chapter));
    if (const size_t next = GetParam() + 1; next < chapterCount) {
        EXPECT_EQ(Enter(story.chapters[next]), "");
        return EndGame();
    }
    ASSERT_EQ(GoTo(story.ending.in.room), "");
    Thing(story.ending.in.thing)->OnInteract(false);
    ASSERT_GE(WaitFor("scenes/credits.json"), 0);
    run->RunFrames(60 * 50);  // the length of the credits
    ASSERT_GE(WaitFor(story.ending.returnTo.room->roomScene.path), 0);
    EndGame();
}

INSTANTIATE_TEST_SUITE_P(Chapter, WholeStoryTest, testing::Range<size_t>(0, chapterCount));

}  // namespace
}  // namespace quib
