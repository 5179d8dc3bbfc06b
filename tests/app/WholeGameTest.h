#pragma once

#include <unistd.h>

#include <filesystem>

#include "app/QuickReader.h"
#include "engine/EngineTest.h"
#include "engine/data/Assets.h"
#include "engine/data/Preferences.h"
#include "engine/frame/Application.h"
#include "engine/scenes/Scenes.h"
#include "game/catalog/BattleLevel.h"
#include "game/flow/GameManager.h"
#include "ui/buttons/QuibButton.h"

namespace quib {

/// The shipped game from its first start. The saved game survives restarts.
class WholeGameTest : public testing::Test {
protected:
    WholeGameTest() {
        home = testing::TempDir() + "whole-game" + std::to_string(getpid());
        std::filesystem::remove_all(home);
        QuickReader::secondsPerLine = 0;
        QuickReader::answer = 0;
    }
    ~WholeGameTest() override {
        run.reset();
        std::filesystem::remove_all(home);
    }

    struct Run : EngineTest {
        explicit Run(const std::string& home, const std::string& scene = "scenes/loader.json") {
            world.assets.SetFolder("content");
            world.Part<Preferences>().SetFolder(home);
            world.scenes.Load(scene);
        }
        void TestBody() override {}
        void RunFrames(int count) {
            for (int i = 0; i < count; ++i) {
                EngineTest::RunFrames(1);
                QuickReader::ReplaceWindows();
            }
        }

        /// Each start logs that there is no store here.
        std::string TakeErrors() {
            std::string errors = EngineTest::TakeErrors();
            for (std::string service : {"Achievements", "Analytics"}) {
                const std::string line = service + ": No service backends registered.\n";
                for (size_t at = errors.find(line); at != errors.npos; at = errors.find(line))
                    errors.erase(at, line.size());
            }
            return errors;
        }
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

    /// Runs until this scene is loaded and usable. Returns the seconds it took, or -1 if it never came.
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

    void StartInHouse() {
        run.emplace(home, "scenes/bedroom.json");
        ASSERT_GE(WaitFor("scenes/adventure.json"), 0);
    }
    /// Goes from the bedroom straight into a battle.
    void StartInLevel(BattleLevel& level) {
        ASSERT_NO_FATAL_FAILURE(StartInHouse());
        GoToLevel(level);
    }
    /// Goes into a shipped level, such as "vorn-1".
    void StartInBattle(const std::string& name) {
        ASSERT_NO_FATAL_FAILURE(StartInHouse());
        GoToLevel(*Assets::Get<BattleLevel>("game/levels/" + name + ".json"));
    }
    void GoToLevel(BattleLevel& level) {
        const LoadSettings atOnce;
        GameManager::Current().LoadBattle(level, &atOnce);
        ASSERT_GE(WaitFor(level.blueprint.path), 0);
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

    /// Wins with the button that skips the fights, from this level on.
    void WinTutorial(int level = 1) {
        for (; level <= 5; ++level) {
            ASSERT_GE(WaitFor("levels/tutorial-" + std::to_string(level) + ".json"), 0);
            Press("Go on");
        }
    }

    std::string home;
    std::optional<Run> run;
};

}  // namespace quib
