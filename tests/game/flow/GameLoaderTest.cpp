/*
 * Checks the way from the loader scene to the game: the controller hint, the splash and the volume
 * that applies during it. The tests write their own loader scene, load it and look at the state at
 * chosen times.
 */
#include "game/flow/GameLoader.h"

#include "engine/animation/Timeline.h"
#include "engine/data/Preferences.h"
#include "engine/ui/CanvasGroup.h"
#include "game/flow/FlowTest.h"
#include "game/save/SettingsKeeper.h"

namespace quib {

using GameLoaderTest = FlowTest;

TEST_F(GameLoaderTest, RecommendsAControllerBeforeTheTitle) {
    Write("scenes/loader.json", R"([
        {"name": "Loader", "components": [{"class": "GameStarter"}, {"class": "GameLoader",
            "global": {"path": "scenes/global.json"}, "displayPlayWithController": true,
            "playWithControllerScreen": "Controller", "fadeTime": 0.5, "lockTime": 1}]},
        {"name": "Controller", "components": [{"class": "CanvasGroup"}]}])");
    world.scenes.Load("scenes/loader.json");
    RunSeconds(1);
    // Fading takes 0.5 s and the lock 1 s, so at 1 s the screen is fully there, at 1.7 s it is on
    // its way out, and at 2.7 s the title has replaced the loader.
    EXPECT_EQ(world.scenes.FindObject("Controller")->Get<CanvasGroup>()->Alpha(), 1);
    RunSeconds(0.7);
    EXPECT_LT(world.scenes.FindObject("Controller")->Get<CanvasGroup>()->Alpha(), 1);
    EXPECT_EQ(Scenes(), "loader global");
    RunSeconds(1);
    EXPECT_EQ(Scenes(), "global title");
    TakeErrors();  // there is no store here
}

TEST_F(GameLoaderTest, TheLastPictureOfTheSplashStaysWhileTheGameStillLoads) {
    Write("scenes/loader.json", R"([
        {"name": "Loader", "components": [{"class": "GameLoader",
            "global": {"path": "scenes/global.json"}, "director": "Splash"}]},
        {"name": "Splash", "components": [{"class": "Timeline", "playsWhenEnabled": false, "seconds": 0.5}]}])");
    world.scenes.Load("scenes/loader.json");
    RunSeconds(1);
    const Object* splash = world.scenes.FindObject("Splash");
    ASSERT_TRUE(splash) << "it is hidden";
    // The timeline of 0.5 s is over after this second, yet its object can still be found.
    EXPECT_FALSE(splash->Get<Timeline>()->IsPlaying());
}

TEST_F(GameLoaderTest, TheSplashIsAsLoudAsThePlayerWants) {
    // Has to be stored before the loader's scene is loaded, because the volume is checked after a
    // single frame.
    world.Part<Preferences>().Set("SettingsData", R"({"effectVolume": 0})");
    Write("scenes/loader.json", R"({"name": "Loader", "components": [{"class": "GameLoader"}]})");
    world.scenes.Load("scenes/loader.json");
    RunFrames(1);
    EXPECT_FALSE(SettingsKeeper::Current().IsLoaded()) << "that takes longer";
    EXPECT_EQ(AudioManager::Instance()->GetVolume(AudioManager::VolumeChannel::Effects), 0);
}

}  // namespace quib
