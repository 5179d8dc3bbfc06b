#include <algorithm>
#include <cstdio>
#include <cstdlib>

#include "app/player/PlayerTest.h"

namespace quib {
namespace {

/// A good and a careless player go through all levels of a chapter, and what comes of it is printed for those
/// who tune them. LEVELS names some, TRIES says how often each plays them:
///
///     LEVELS="vorn-2 time" TRIES=20 build/app-tests --gtest_filter='*LevelsTest*'
class LevelsTest : public PlayerTest, public testing::WithParamInterface<int> {
protected:
    struct Summary {
        int tries = 0, won = 0, open = 0, hangs = 0;
        int hitpoints = 0, fewest = 1000, most = 0;  // hitpoints and turns of those that were won
        Aside aside;                                 // what was optional in them

        void Add(const Result& result, const Aside& also) {
            ++tries;
            hangs += result.end == End::Hangs;
            open += result.end == End::Open;
            if (result.end != End::Won) return;
            ++won;
            hitpoints += result.hitpoints;
            aside.reached += also.reached;
            aside.all += also.all;
            fewest = std::min(fewest, result.turns);
            most = std::max(most, result.turns);
        }
        std::string Text() const {
            char text[100];
            if (won > 0)
                std::snprintf(text, sizeof text, "%3d%% won, %2d to %2d turns, %3d left", won * 100 / tries,
                              fewest, most, hitpoints / won);
            else
                std::snprintf(text, sizeof text, open > 0 ? "never ended" : "never won");
            if (aside.all == 0) return text;
            return text + (", aside " + std::to_string(aside.reached * 100 / aside.all) + "%");
        }
    };

    Summary Play(BattleLevel& level, float skill, int tries) {
        Summary summary;
        for (int seed = 1; seed <= tries; ++seed) {
            Gamer gamer(skill, seed);
            run->world.random.Seed(seed);
            EnterLevel(level);
            const Result result = PlayLevel(gamer);
            summary.Add(result, aside);
        }
        return summary;
    }
};

/// Those for which all is there that they need. In the others only what hangs or is an error counts.
constexpr int chaptersToBeWon = 1;

TEST_P(LevelsTest, ArePlayedToTheirEnd) {
    const char* wanted = std::getenv("TRIES");
    const int tries = wanted ? std::atoi(wanted) : 1;
    EnterBedroom();
    const auto& chapters = Catalog::Current().Settings()->chapters;
    if (GetParam() >= int(chapters.size())) return EndGame();
    for (const Ref<BattleLevel>& level : chapters[GetParam()]->levels) {
        if (!IsWanted(*level)) continue;
        const Summary good = Play(*level, 1, tries), careless = Play(*level, 0, tries);
        const std::string errors = run->TakeErrors();
        const bool isComplete =
            errors.find("there is no") == errors.npos && errors.find("can't be read") == errors.npos;
        std::printf("%-24s %-50s careless: %-50s%s\n", level->blueprint.path.c_str(), good.Text().c_str(),
                    careless.Text().c_str(), isComplete ? "" : " (something is missing)");
        if (!isComplete) continue;
        EXPECT_EQ(errors, "") << level->blueprint.path;
        EXPECT_EQ(good.hangs + careless.hangs, 0) << level->blueprint.path;
        if (GetParam() < chaptersToBeWon) EXPECT_GT(good.won, 0) << level->blueprint.path;
    }
    EndGame();
}

INSTANTIATE_TEST_SUITE_P(Chapter, LevelsTest, testing::Range(0, 10));

}  // namespace
}  // namespace quib
