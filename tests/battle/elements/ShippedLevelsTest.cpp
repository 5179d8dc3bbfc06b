#include <algorithm>
#include <cstdio>
#include <tuple>

#include "battle/elements/check/LevelCheck.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/field/Grid.h"
#include "engine/FileTest.h"
#include "engine/scenes/Scenes.h"

namespace quib {
namespace {

/// Whether those who made the levels have forgotten something: a mistake would be in the log of each player.
/// LEVEL=vorn-2 looks at one, also if something of it doesn't exist yet.
TEST_F(FileTest, NothingIsForgottenInTheLevels) {
    world.assets.SetFolder("content");
    auto& battle = Make<Battleground>("Battle");
    const char* wanted = std::getenv("LEVEL");
    std::vector<std::string> levels;
    for (const auto& file : std::filesystem::directory_iterator("content/levels"))
        if (file.is_regular_file() && (!wanted || file.path().stem() == wanted))
            levels.push_back(file.path().filename());
    std::ranges::sort(levels);
    ASSERT_FALSE(levels.empty());
    int complete = 0;
    for (const std::string& level : levels) {
        world.scenes.Load("levels/" + level);
        RunFrames(1);
        Grid* grid = world.scenes.FindFirst<Grid>();
        ASSERT_TRUE(grid) << level;
        battle.StartLevel(*grid);
        std::string mistakes;
        for (const std::string& mistake : LevelCheck::FindMistakes(*grid))
            mistakes += mistake + "\n";
        RunFrames(1);
        const std::string errors = TakeErrors();
        const bool isComplete =
            errors.find("can't be read") == errors.npos && errors.find("there is no") == errors.npos;
        complete += isComplete;
        if (isComplete || wanted) EXPECT_EQ(errors + mistakes, "") << level;
        std::ignore = battle.Unload();         // or the next one's monsters would hear that a level ends
        battle.SetCurrentPhase(Phase::Other);  // or the next one would be built in the middle of a turn
        world.scenes.Unload("levels/" + level);
        RunFrames(1);
        TakeErrors();
    }
    std::printf("%d of %d levels are complete\n", complete, int(levels.size()));
}

}  // namespace
}  // namespace quib
