#include <unistd.h>

#include <filesystem>

#include "engine/EngineTest.h"
#include "engine/data/Assets.h"
#include "engine/data/Preferences.h"
#include "engine/frame/Application.h"
#include "engine/input/Devices.h"
#include "engine/scenes/Scenes.h"
#include "game/flow/GameManager.h"
#include "ui/buttons/QuibButton.h"

namespace quib {

/// The game as players have it, from its first start. Its saved game outlives the start.
class WholeGameTest : public testing::Test {
protected:
    WholeGameTest() {
        home = testing::TempDir() + "whole-game" + std::to_string(getpid());
        std::filesystem::remove_all(home);
    }
    ~WholeGameTest() override {
        run.reset();
        std::filesystem::remove_all(home);
    }

    struct Run : EngineTest {
        explicit Run(const std::string& home) {
            world.assets.SetFolder("content");
            world.Part<Preferences>().SetFolder(home);
            world.scenes.Load("scenes/loader.json");
        }
        void TestBody() override {}
        using EngineTest::RunFrames;
        using EngineTest::TakeErrors;
        using EngineTest::world;
    };

    void StartGame() {
        EndGame();
        run.emplace(home);
    }
    void EndGame() {
        if (!run) return;
        run->world.Part<Application>().OnQuitting();
        EXPECT_EQ(run->TakeErrors(), "");
        run.reset();
    }

    /// Runs until this scene is there and can be used; says how many seconds that took, or -1 if it never
    /// came.
    double WaitFor(const std::string& scene) {
        for (int frame = 0; frame < 1000; ++frame) {
            run->RunFrames(1);
            GameManager* game = GameManager::Instance();
            if (run->world.scenes.Find(scene) && game && !game->IsLoading() &&
                !game->LoadingScreenFadingOut().IsRunning())
                return frame / 50.0;
        }
        return -1;
    }

    QuibButton* Button(const std::string& name) {
        Object* object = run->world.scenes.FindObject(name);
        return object ? object->Get<QuibButton>() : nullptr;
    }
    void Press(const std::string& name) {
        QuibButton* button = Button(name);
        ASSERT_TRUE(button) << "there is no button " << name;
        button->Press();
    }

    std::string home;
    std::optional<Run> run;
};

TEST_F(WholeGameTest, ANewGameGoesThroughABattleIntoTheHouseAndIsContinuedThereAtTheNextStart) {
    StartGame();
    const double splash = WaitFor("scenes/title.json");
    EXPECT_GT(splash, 2.9) << "who has never seen the splash sees all of it";
    EXPECT_FALSE(run->world.scenes.Find("scenes/loader.json"));
    EXPECT_FALSE(Button("Continue"));

    Press("New game");
    EXPECT_GT(WaitFor("scenes/practice-1.json"), 0);
    EXPECT_EQ(GameManager::Instance()->CurrentState(), GameState::Battle);
    Press("Go on");
    EXPECT_GT(WaitFor("scenes/attic.json"), 0);
    Press("Title");
    EXPECT_GT(WaitFor("scenes/title.json"), 0);
    EXPECT_EQ(GameManager::Instance()->CurrentState(), GameState::Transition);

    StartGame();
    run->RunFrames(30);
    run->world.Part<Devices>().Press(Key::Escape);  // skips the splash
    const double secondSplash = WaitFor("scenes/title.json");
    EXPECT_GT(secondSplash, 0);
    EXPECT_LT(secondSplash, 1.5);
    EXPECT_FALSE(Button("New game"));
    Press("Continue");
    EXPECT_GT(WaitFor("scenes/attic.json"), 0);
    Press("Go on");
    EXPECT_GT(WaitFor("scenes/practice-2.json"), 0) << "the battle goes on with the level that was unlocked";
    EndGame();
}

TEST_F(WholeGameTest, CanBeLeftAtAnyTime) {
    for (int frames : {1, 3, 20, 180, 200}) {
        StartGame();
        run->RunFrames(frames);
        if (QuibButton* start = Button("New game")) start->Press();
        run->RunFrames(30);  // on the way into the battle
        EndGame();
    }
}

TEST_F(WholeGameTest, BeginsAnewWhenItGoesBackToItsSplash) {
    StartGame();
    WaitFor("scenes/title.json");
    const Ref<GameManager> old = GameManager::Instance();
    old->LoadSplashScene();
    run->RunFrames(100);
    EXPECT_FALSE(old);
    EXPECT_GT(WaitFor("scenes/title.json"), 0);
    EndGame();
}

}  // namespace quib
