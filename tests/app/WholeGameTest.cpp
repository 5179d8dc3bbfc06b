/*
 * Takes the whole game from its start through the title into a battle or the house, and checks
 * that it survives being skipped, left, restarted or muted on the way. The tests share the home
 * folder and the current run, so a second start finds the progress of the first. Input comes as
 * key presses and named buttons, and time passes only in frames that the tests ask for, directly
 * or through helpers such as WaitFor.
 */
#include "app/WholeGameTest.h"

#include <cmath>

#include "battle/flow/camera/CameraMovementManagerXZ.h"
#include "engine/drawing/Window.h"
#include "engine/input/Devices.h"
#include "engine/sound/Mixer.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "options/Version.h"
#include "presentation/audio/FollowListener.h"

namespace quib {

TEST_F(WholeGameTest, ANewGameGoesThroughABattleIntoTheHouseAndIsContinuedThereAtTheNextStart) {
    StartGame();
    const double splash = WaitFor("scenes/title.json");
    EXPECT_GT(splash, 2.7) << "the first time, all of the splash is shown";
    EXPECT_FALSE(run->world.scenes.Find("scenes/loader.json"));
    // Nothing has been saved yet, so there is nothing to continue. After the second start it is
    // the other way round, and "New game" is the one missing.
    EXPECT_FALSE(Button("Continue"));
    EXPECT_TRUE(Version::ProjectVersion().IsDefined());

    Press("New game");
    EXPECT_GT(WaitFor("levels/tutorial-1.json"), 0);
    EXPECT_EQ(GameManager::Instance()->CurrentState(), GameState::Battle);
    WinTutorial();
    EXPECT_GT(WaitFor("scenes/bedroom.json"), 0);
    GameManager::Current().LoadStartScene();
    EXPECT_GT(WaitFor("scenes/title.json"), 0);
    EXPECT_EQ(GameManager::Instance()->CurrentState(), GameState::Transition);

    StartGame();
    // Lets the splash begin, so the key falls into it. The remaining wait must then stay below 1.5
    // seconds, against more than 2.7 for the full splash.
    run->RunFrames(30);
    run->world.Part<Devices>().Press(Key::Escape);  // skips the splash
    const double secondSplash = WaitFor("scenes/title.json");
    EXPECT_GT(secondSplash, 0);
    EXPECT_LT(secondSplash, 1.5);
    EXPECT_FALSE(Button("New game"));
    Press("Continue");
    EXPECT_GT(WaitFor("scenes/bedroom.json"), 0);
    EndGame();
}

TEST_F(WholeGameTest, CanBeLeftAtAnyTime) {
    for (int frames : {1, 3, 20, 180, 200}) {
        StartGame();
        run->RunFrames(frames);
        // Button gives null as long as the title isn't there, and the game is then left without a
        // press.
        if (QuibButton* start = Button("New game")) start->Press();
        run->RunFrames(30);  // on the way into the battle
        EndGame();
    }
}

TEST_F(WholeGameTest, ALevelIsDrawnBeforeItIsUncovered) {
    StartGame();
    {
        // Lives in a block of its own, so the window is gone before the game ends.
        Window window({.title = "", .size = {320, 180}, .isOffscreen = true});
        WaitFor("scenes/title.json");
        const LoadSettings withoutFading;
        GameManager& game = GameManager::Current();
        game.LoadBattle(*Catalog::Current().Settings()->chapters.front(), &withoutFading);
        for (int frame = 0; game.IsLoading() || !game.CurrentManager(); ++frame) {
            // Makes a load that never finishes fail after 200 frames instead of hanging the test.
            ASSERT_LT(frame, 200);
            run->RunFrames(1);
        }
        for (const char* name : {"Interface", "Curtains"})  // they are just sliding in
            run->world.scenes.FindObject(name)->SetActive(false);
        // Taken in the first frame that counts as loaded. If the level were drawn later than that,
        // most of this picture would differ from the next one.
        const std::vector<uint32_t> first = window.TakePicture().data;
        CameraMovementManagerXZ::Instance()->SetEnabled(false);  // the first turn may have begun
        run->world.scenes.FindObject("Lessons")->SetActive(false);
        run->RunFrames(5);
        const std::vector<uint32_t> later = window.TakePicture().data;
        size_t changed = 0;
        for (size_t i = 0; i < first.size(); ++i)
            changed += first[i] != later[i];
        // With one value per pixel, 320 x 180 gives 57600 values, so up to 2879 may differ through
        // small movements. An empty picture fails too, since 0 isn't less than 0.
        EXPECT_LT(changed, first.size() / 20);
    }
    EndGame();
}

TEST_F(WholeGameTest, BeginsAnewWhenSomebodyElsePlays) {
    StartGame();
    WaitFor("scenes/title.json");
    EXPECT_TRUE(FollowListener::Main()->Listener()->IsActiveAndEnabled()) << "the splash gives the ears back";
    Press("New game");
    // Few enough frames that the game is still loading when the user changes.
    run->RunFrames(5);
    // A Ref turns false once its object is destroyed, which is how the test sees that the old
    // manager is really gone.
    const Ref<GameManager> old = GameManager::Instance();
    old->OnUserChanged();
    run->RunFrames(150);
    EXPECT_FALSE(old) << "also if it happens while the game loads";
    EXPECT_GT(WaitFor("scenes/title.json"), 0);
    EXPECT_TRUE(FollowListener::Main()->Listener()->IsActiveAndEnabled());
    EndGame();
}

TEST_F(WholeGameTest, ComesToTheTitleWheneverTheMenuKeyIsPressedBefore) {
    // Presses the key for one frame at each of the first eleven frames, since the start passes
    // through different states there.
    for (int frame = 1; frame < 12; ++frame) {
        SCOPED_TRACE(frame);
        run.emplace(home);
        run->RunFrames(frame);
        run->world.Part<Devices>().Press(Key::Escape);
        run->RunFrames(1);
        run->world.Part<Devices>().Release(Key::Escape);
        ASSERT_GE(WaitFor("scenes/title.json"), 0);
        EndGame();
    }
}

TEST_F(WholeGameTest, IsSilentAtVolumeZero) {
    for (const bool isSilent : {false, true}) {
        StartGame();
        if (isSilent)
            run->world.Part<Preferences>().Set("SettingsData", R"({"musicVolume": 0, "effectVolume": 0})");
        float loudest = 0;
        // Plays 50 frames per second asked for, with a fiftieth of a second of sound each, and
        // returns the loudest sample. The exchange resets it, so each call judges its own stretch.
        const auto listen = [&](double seconds) {
            for (int frame = 0; frame < seconds * 50; ++frame) {
                run->RunFrames(1);
                for (float sample : run->world.Part<Mixer>().Render(Mixer::sampleRate / 50))
                    loudest = std::max(loudest, std::abs(sample));
            }
            return std::exchange(loudest, 0);
        };
        // Works both ways: at normal volume something must be heard, or the silent round would
        // prove nothing.
        EXPECT_EQ(listen(2) == 0, isSilent) << "the splash";
        // The result is dropped on purpose: this stretch covers the change from the splash to the
        // title.
        listen(2);
        EXPECT_EQ(listen(1) == 0, isSilent) << "the title's music";
        Press("New game");
        EXPECT_EQ(listen(3) == 0, isSilent) << "a click, and the way into the battle";
        GameManager::Instance()->OnUserChanged();
        EXPECT_EQ(listen(3) == 0, isSilent) << "the splash again";
        EndGame();
    }
}

}  // namespace quib
