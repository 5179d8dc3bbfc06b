#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <tuple>

#include "battle/elements/check/LevelCheck.h"
#include "battle/elements/pickups/PickupElement.h"
#include "battle/enemies/drops/PowerOrbs.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/field/Grid.h"
#include "engine/FileTest.h"
#include "engine/scenes/Scenes.h"

namespace quib {
namespace {

class ShippedLevelsTest : public FileTest {
protected:
    static int CountStarsThatBreak() {
        return int(std::ranges::count_if(Battle().AllOf<PickupElement>(), [](const auto& pickup) {
            return pickup->HoldsPower() && !pickup->unbreakable;
        }));
    }
};

/// Checks the levels for mistakes that would show up in each player's log. LEVEL=vorn-2 checks only one.
TEST_F(ShippedLevelsTest, NothingIsForgottenInTheLevels) {
    world.assets.SetFolder("content");
    auto& battle = Make<Battleground>("Battle");
    const char* wanted = std::getenv("LEVEL");
    std::vector<std::string> levels;
    for (const auto& file : std::filesystem::directory_iterator("content/levels"))
        if (file.is_regular_file() && (!wanted || file.path().stem() == wanted))
            levels.push_back(file.path().filename());
    std::ranges::sort(levels);
    ASSERT_FALSE(levels.empty());
    for (const std::string& level : levels) {
        SCOPED_TRACE(level);
        world.scenes.Load("levels/" + level);
        RunFrames(1);
        Grid* grid = world.scenes.FindFirst<Grid>();
        ASSERT_TRUE(grid);
        battle.StartLevel(*grid);
        for (const std::string& mistake : LevelCheck::FindMistakes(*grid))
            ADD_FAILURE() << mistake;
        EXPECT_LE(CountStarsThatBreak(), PowerOrbs().maxAttackDrops) << "the rest is gone after one turn";
        RunFrames(1);
        EXPECT_EQ(TakeErrors(), "");
        std::ignore = battle.Unload();         // or the next level's monsters would hear the end of this one
        battle.SetCurrentPhase(Phase::Other);  // or the next level would be built in the middle of a turn
        world.scenes.Unload("levels/" + level);
        RunFrames(1);
        TakeErrors();
    }
}

}  // namespace
}  // namespace quib
