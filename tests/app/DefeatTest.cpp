/*
 * Strikes the hero down in a running battle and follows the game until it loads the next scene. In
 * an ordinary level the player's answer chooses between the same level and the attic, while the
 * tutorial restarts whatever the answer is.
 */
#include "app/WholeGameTest.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/flow/music/BattleMusicDirector.h"
#include "battle/grid/hitpoints/HitpointsModule.h"

namespace quib {
namespace {

using DefeatTest = WholeGameTest;

TEST_F(DefeatTest, ThePlayerMayTryAgainOrGoHome) {
    ASSERT_NO_FATAL_FAILURE(StartInBattle("vorn-1"));
    // The order matters: trying again comes first, because the second pass needs the battle which
    // that answer loads.
    for (const auto& [answer, scene] : {std::pair{0, "levels/vorn-1.json"}, {1, "scenes/attic.json"}}) {
        SCOPED_TRACE(scene);
        run->RunFrames(300);
        QuickReader::answer = answer;
        const Battleground& battle = Battleground::Current();
        auto& music = *battle.Get<BattleMusicDirector>();
        EXPECT_TRUE(music.IsPlaying());
        battle.QuibPlayer()->ReceiveAttack({.damage = 9999});
        bool wasQuiet = false, haveVanished = false;
        for (int frame = 0; frame < 1000 && !GameManager::Current().IsLoading(); ++frame) {
            wasQuiet = wasQuiet || !music.IsPlaying();
            // Overwritten in every frame, unlike wasQuiet, so it tells whether both heroes were
            // gone just before the last frame ran.
            haveVanished = !battle.QuibPlayer() && !battle.ZendriPlayer();
            run->RunFrames(1);
        }
        EXPECT_TRUE(wasQuiet) << "the tune of the battle stops";
        EXPECT_TRUE(haveVanished);
        EXPECT_GE(WaitFor(scene), 0);
    }
    EXPECT_EQ(run->TakeErrors(), "");
}

TEST_F(DefeatTest, TheTutorialBeginsAgainAtOnce) {
    ASSERT_NO_FATAL_FAILURE(StartInBattle("tutorial-2"));
    run->RunFrames(300);
    QuickReader::answer = 1;  // the answer that would lead home
    Battleground::Current().QuibPlayer()->ReceiveAttack({.damage = 9999});
    int frames = 0;
    for (; frames < 1000 && !GameManager::Current().IsLoading(); ++frames)
        run->RunFrames(1);
    // At 50 frames per second, 0.6 to 0.8 seconds are 30 to 40 frames.
    EXPECT_NEAR(frames / 50.0, 0.7, 0.1) << "seconds, without night or words";
    EXPECT_GE(WaitFor("levels/tutorial-2.json"), 0);
    HitpointsModule& life = *Battleground::Current().QuibPlayer()->Hitpoints();
    EXPECT_EQ(life.Hitpoints(), life.MaxHitpoints());
    EXPECT_EQ(run->TakeErrors(), "");
}

}  // namespace
}  // namespace quib
