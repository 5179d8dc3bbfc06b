#include "app/player/PlayerTest.h"
#include "app/player/RandomButtons.h"

namespace quib {
namespace {

/// Plays by pressing random buttons. Reports battles that hang or log errors, with their level and number.
/// RANDOM_BATTLES sets the number of battles in each level.
class RandomPlansTest : public PlayerTest {
protected:
    Random chance;
};

TEST_F(RandomPlansTest, NoLevelHangsOrBreaks) {
    const char* wanted = std::getenv("RANDOM_BATTLES");
    const int battles = wanted ? std::atoi(wanted) : 1;
    EnterBedroom();
    for (const Ref<BattleChapter>& chapter : Catalog::Current().Settings()->chapters)
        for (const Ref<BattleLevel>& level : chapter->levels)
            for (int seed = 1; seed <= battles; ++seed) {
                SCOPED_TRACE(level->blueprint.path + " " + std::to_string(seed));
                chance.Seed(seed);
                run->world.random.Seed(seed);
                EnterLevel(*level);
                const Ref<Battleground> battle = Battleground::Main();
                for (int turn = 0; turn < 15; ++turn) {
                    ASSERT_TRUE(RunToDecision()) << "hangs in turn " << turn;
                    if (battle->IsLevelEnding()) break;
                    PressRandomButtons(*battle, chance, [&](int frames) { run->RunFrames(frames); });
                    battle->EndPlayerMovement(chance.Range(0, 8) == 0);
                }
                run->RunFrames(chance.Range(0, 50));  // then leaves, in the middle of something
                for (int frame = 0; frame < 1000 && GameManager::Current().IsLoading(); ++frame)
                    run->RunFrames(1);
                std::string errors = run->TakeErrors();
                if (errors.find("finding maze that does not overlap player") != errors.npos) errors.clear();
                EXPECT_EQ(errors, "");
            }
    EndGame();
}

}  // namespace
}  // namespace quib
