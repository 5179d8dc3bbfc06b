/*
 * Drives the real game manager through battles, rooms, credits and the title, with fake modes and
 * a slow loading screen. A test asks for a place, lets time pass and compares the loaded scenes,
 * the log and the errors. The first half follows loads that work or are refused before anything
 * changes. The later ones break a mode, a level or the title and expect the game to end in a state
 * from which it can go on, with the loading screen gone.
 */
#include "engine/drawing/Camera.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/RoomAsset.h"
#include "game/flow/FlowTest.h"
#include "game/flow/IPlatformManager.h"
#include "game/save/SaveKeeper.h"

namespace quib {

using GameManagerTest = FlowTest;

/// Logs the game manager's events.
struct Listener : Tracked {
    explicit Listener(GameManager& game) {
        game.OnManagerChanged.Subscribe(this, &Listener::ManagerChanged);
        // Subscribed before StateChanged on purpose: the state lines in the log prove that an
        // exception in one listener doesn't keep the next from being called.
        game.OnStateChanged.Subscribe(this, &Listener::Throw);
        game.OnStateChanged.Subscribe(this, &Listener::StateChanged);
    }
    void ManagerChanged(IStateManager* from, IStateManager* to) {
        // Only tells whether there is a manager: "0->1" is from none to one.
        FlowLog::Add(std::string("manager ") + (from ? "1" : "0") + "->" + (to ? "1" : "0"));
    }
    void Throw(GameState, GameState) { throw std::runtime_error("a listener that always fails"); }
    void StateChanged(GameState from, GameState to) {
        // States appear as their numbers, so entering the battle from the unknown state reads
        // "0->3".
        FlowLog::Add("state " + std::to_string(int(from)) + "->" + std::to_string(int(to)));
    }
};

TEST_F(GameManagerTest, ABattleIsEnteredBehindOneLoadingScreenAndLeftForTheTitle) {
    StartGame();
    EXPECT_EQ(Game().CurrentState(), GameState::Unknown);
    Listener listener(Game());

    ASSERT_TRUE(Game().LoadBattle(Level(1)));
    RunSeconds(1);
    // The menus close twice, before the mode changes and before its level loads, but the screen
    // comes and goes once around both.
    EXPECT_EQ(TakeLog(),
              "screen comes, menus close, manager 0->1, state 0->3, battle loads, level 1, "
              "menus close, screen goes");
    EXPECT_EQ(Scenes(), "global battle level-1");
    EXPECT_FALSE(Game().IsLoading());
    EXPECT_FALSE(Game().LoadingScreenFadingOut().IsRunning());

    ASSERT_TRUE(Game().LoadBattle(Level(2)));  // only the level changes, not the mode
    RunSeconds(1);
    // The level comes first in this log because the mode is asked directly and logs before it
    // starts the load; on entering, the screen was up before the mode existed.
    EXPECT_EQ(TakeLog(), "level 2, screen comes, menus close, screen goes");
    EXPECT_EQ(Scenes(), "global battle level-2");

    ASSERT_TRUE(Game().LoadStartScene());
    RunSeconds(1);
    EXPECT_EQ(TakeLog(),
              "screen comes, menus close, battle unloads, manager 1->0, state 3->1, menus close, "
              "screen goes");
    EXPECT_EQ(Scenes(), "global title");
    EXPECT_NE(TakeErrors().find("a listener that always fails"), std::string::npos);
}

TEST_F(GameManagerTest, AChapterGoesOnWithItsLatestLevelOfThisGame) {
    StartGame();
    auto& chapter = *Assets::Get<BattleChapter>("tutorial.json");
    SaveKeeper::Current().Reset();
    SaveKeeper::Current().Save()->SetLevelState(Level(2), GameSave::LevelState::Unlocked);
    // Loads the chapter and returns the scenes after a second, which is enough for the fades and
    // the load.
    const auto load = [&](bool latestLevel) {
        Game().LoadBattle(chapter, nullptr, latestLevel);
        RunSeconds(1);
        return Scenes();
    };
    EXPECT_EQ(load(true), "global battle level-2");
    EXPECT_EQ(load(false), "global battle level-1");
    // The unlocked level now belongs to the demo only, so the chapter falls back to its first
    // level even when asked for the latest.
    Level(2).includeInModes = GameMode::Demo;
    EXPECT_EQ(load(true), "global battle level-1");
    // Levels without a sequence have no latest one, so this request is refused with an error
    // instead of picking one.
    chapter.nonSequentialLevels = true;
    EXPECT_FALSE(Game().LoadBattle(chapter, nullptr, true));
    EXPECT_NE(TakeErrors(), "");
}

TEST_F(GameManagerTest, APlatformLivesAsLongAsTheGame) {
    struct Platform : Tracked, IPlatformManager {
        // The comma counts the call and then returns a task that is already done.
        std::shared_ptr<PlatformTask> Load() override { return ++loads, PlatformTask::Done(); }
        void Cleanup() override { ++cleanups; }
        void Update() override { ++updates; }
        int loads = 0, cleanups = 0, updates = 0;
    } platform, other;
    StartGame();
    Game().LoadPlatform(platform);
    // The same platform again is accepted but not loaded a second time, as the count of 1 below
    // shows; a different one fails.
    Game().LoadPlatform(platform);
    EXPECT_TRUE(Game().LoadPlatform(other)->HasFailed());
    EXPECT_NE(TakeErrors(), "");
    RunFrames(3);
    world.scenes.Unload("scenes/global.json");
    RunFrames(2);
    EXPECT_EQ(platform.loads, 1);
    // One for each of the three frames before the global scene is unloaded. The two frames after
    // it add none.
    EXPECT_EQ(platform.updates, 3);
    EXPECT_EQ(platform.cleanups, 1);
    EXPECT_EQ(other.loads + other.cleanups, 0);
}

TEST_F(GameManagerTest, ObjectsCreatedInALevelEndWithIt) {
    StartGame();
    Game().LoadBattle(Level(1));
    RunSeconds(1);
    // The reference becomes empty when the object is destroyed, so it can be asked after the level
    // is gone.
    const Ref<Object> spark = &Object::Create("Spark");
    Game().LoadBattle(Level(2));
    RunSeconds(1);
    EXPECT_FALSE(spark);
    TakeLog();
}

TEST_F(GameManagerTest, WhileItLoadsTheGameRefusesOtherPlacesAndDrawsNoWorld) {
    StartGame();
    ASSERT_TRUE(Game().LoadRoom(*Assets::Get<RoomAsset>("kitchen.json"), "Stove"));
    bool wasHidden = false;
    // Goes frame by frame to catch the load while the world is hidden, at most 15 frames so that a
    // load that never hides it fails the test instead of hanging it.
    for (int frame = 0; frame < 15 && !wasHidden; ++frame) {
        RunFrames(1);
        wasHidden = Camera::Main()->cullingMask == 0;
    }
    ASSERT_TRUE(wasHidden);
    ASSERT_TRUE(Game().IsLoading());
    EXPECT_FALSE(Game().LoadBattle(Level(1)));
    EXPECT_FALSE(Game().ChangeState(GameState::Battle));
    EXPECT_FALSE(Game().LoadStartScene());
    // Each refused call leaves one line, in the order of the calls, and the load of the room goes
    // on undisturbed.
    EXPECT_EQ(TakeErrors(),
              "Cannot load level level-1: Already loading\n"
              "Cannot change state to Battle: Already loading\n"
              "Cannot load unmanaged scene scenes/title.json: Already loading\n");
    RunSeconds(1);
    EXPECT_EQ(Scenes(), "global adventure kitchen");
    EXPECT_EQ(Game().CurrentState(), GameState::Adventure);
    // With -1 every bit of the mask is set, so the camera draws all layers again.
    EXPECT_EQ(Camera::Main()->cullingMask, -1);
}

TEST_F(GameManagerTest, TheMapMayUseTheLoadingScreenRightAfterALoad) {
    StartGame();
    const RoutineHandle load = Game().LoadRoom(*Assets::Get<RoomAsset>("kitchen.json"), "Stove");
    // Stops in the very frame in which the load ends; the limit of 50 keeps a load that hangs from
    // running on.
    for (int frame = 0; frame < 50 && load.IsRunning(); ++frame)
        RunFrames(1);
    // Set directly rather than by FadeIn(), as if somebody else had brought the screen up just
    // after the load.
    World::Current().scenes.FindFirst<SlowLoadingScreen>()->isUp = true;
    RunSeconds(1);
    EXPECT_EQ(Scenes(), "global adventure kitchen") << "and not the title, as after a load that went wrong";
    TakeLog();
}

TEST_F(GameManagerTest, MissingAndLockedLevelsAreRefusedBeforeAnythingIsLeft) {
    StartGame();
    // Changes the loaded asset, not its file, so the level itself is found but its scene is not.
    Level(1).blueprint.path = "scenes/nowhere.json";
    EXPECT_FALSE(Game().LoadBattle(Level(1)));
    EXPECT_FALSE(Game().ChangeState(GameState::Transition));
    EXPECT_FALSE(Game().ChangeState(GameState::DialogPreview));  // this game has no scene for it
    Level(2).includeInModes = GameMode::Demo;
    EXPECT_FALSE(Game().LoadBattle(Level(2)));
    EXPECT_EQ(TakeErrors(),
              "Cannot load level level-1: There is no scene 'scenes/nowhere.json'\n"
              "Cannot transition to Transition: No associated global scene\n"
              "Cannot transition to DialogPreview: No associated global scene\n"
              "Cannot load level level-2: Level is locked\n");
    // Goes past the check in LoadBattle(). The routine looks for the scene itself and gives up
    // before the screen comes: the log stays empty, the title stays loaded and the handle doesn't
    // count as finished.
    RoutineHandle load = Game().LoadLevelCoroutine({{{"scenes/nowhere.json"}, true}}, nullptr);
    RunSeconds(1);
    EXPECT_FALSE(load.HasFinished());
    EXPECT_EQ(Scenes(), "global title");
    EXPECT_EQ(TakeLog(), "");
    EXPECT_FALSE(Game().IsLoading());
    EXPECT_NE(TakeErrors().find("Cannot load: there is no scene 'scenes/nowhere.json'"), std::string::npos);
}

// One way to break the battle: the text replaces the file under scenes/, and the error is a part
// of what must be reported.
struct Fault {
    const char* name;
    const char* file;
    const char* text;
    const char* error;

    // GoogleTest finds this by its name and then prints the fault's name instead of its bytes.
    friend void PrintTo(const Fault& fault, std::ostream* out) { *out << fault.name; }
};

class FaultyModeTest : public FlowTest, public testing::WithParamInterface<Fault> {};

TEST_P(FaultyModeTest, EndsAtTheTitleFromWhichTheGameGoesOn) {
    StartGame();
    const std::string path = std::string("scenes/") + GetParam().file;
    // Written after the start, since the battle's scenes are read only when the battle is loaded.
    Write(path, GetParam().text);
    ASSERT_TRUE(Game().LoadBattle(Level(1)));
    // Enough time for the failed load and for the way back to the title.
    RunSeconds(2);
    EXPECT_NE(TakeErrors().find(GetParam().error), std::string::npos);
    EXPECT_EQ(Scenes(), "global title");
    EXPECT_EQ(Game().CurrentManager(), nullptr);
    EXPECT_FALSE(Game().IsLoading());
    EXPECT_FALSE(World::Current().scenes.FindFirst<SlowLoadingScreen>()->IsUp());
    EXPECT_EQ(Camera::Main()->cullingMask, -1);

    // Both files are repaired, whichever was broken, and the same request must now work. This
    // shows that nothing of the failed load is left behind.
    Write("scenes/battle.json", R"({"name": "Battle", "components": [{"class": "FakeBattleMode"}]})");
    Write("scenes/level-1.json", R"({"name": "level-1"})");
    ASSERT_TRUE(Game().LoadBattle(Level(1)));
    RunSeconds(1);
    EXPECT_EQ(Scenes(), "global battle level-1");
}

// The faults strike one after another on the way into a level: no manager in the scene, a manager
// that throws while loading, one that returns an empty handle, and a level whose JSON breaks off.
// The last argument puts the fault's name into the test's name, so names have to be unique and
// without spaces.
INSTANTIATE_TEST_SUITE_P(
    Faults, FaultyModeTest,
    testing::Values(
        Fault{"NoManager", "battle.json", R"({"name": "Battle"})", "Could not find manager of type Battle"},
        Fault{"ManagerThrows", "battle.json",
              R"({"name": "Battle", "components": [{"class": "FakeBattleMode", "failsToLoad": true}]})",
              "battle loads: no"},
        Fault{"ManagerRefuses", "battle.json",
              R"({"name": "Battle", "components": [{"class": "FakeBattleMode", "refusesLevels": true}]})",
              "goes back to its title"},
        Fault{"BrokenLevel", "level-1.json", R"({"name": )", "There is nothing in the scene"}),
    [](const auto& info) { return info.param.name; });

TEST_F(GameManagerTest, AModeIsLeftEvenIfItFailsToUnload) {
    Write("scenes/battle.json",
          R"({"name": "Battle", "components": [{"class": "FakeBattleMode", "failsToUnload": true}]})");
    StartGame();
    // Enters the mode without a level, which is enough to have something to unload.
    Game().ChangeState(GameState::Battle);
    RunSeconds(1);
    Game().LoadStartScene();
    RunSeconds(1);
    EXPECT_EQ(Scenes(), "global title");
    EXPECT_NE(TakeErrors().find("battle unloads: no"), std::string::npos);
}

TEST_F(GameManagerTest, TheLoadingScreenDisappearsEvenIfTheTitleIsMissing) {
    StartGame();
    // Only after StartGame(), which needs the title. With both files empty the level fails first,
    // and then the title that the game falls back to.
    Write("scenes/title.json", "");
    Write("scenes/level-1.json", "");
    Game().LoadBattle(Level(1));
    RunSeconds(5);
    EXPECT_FALSE(World::Current().scenes.FindFirst<SlowLoadingScreen>()->IsUp());
    EXPECT_FALSE(Game().IsLoading());
    EXPECT_NE(TakeErrors().find("The title can't be loaded either"), std::string::npos);
}

TEST_F(GameManagerTest, ALoadTakesAtLeastAsLongAsItIsToldInRealTime) {
    StartGame();
    // Game time stands still from here on, so the load can only end if it counts real time.
    world.time.SetScale(0);
    const LoadSettings slow{.minLoadDuration = 1};
    Game().LoadCreditsScene(&slow);
    RunSeconds(1.1);
    // The 0.1 s in which the screen appears come on top of the minimum of 1 s, so 1.1 s are just
    // too short and 1.4 s are enough.
    EXPECT_TRUE(Game().IsLoading());
    RunSeconds(0.3);
    EXPECT_FALSE(Game().IsLoading());
    EXPECT_EQ(Scenes(), "global credits");
}

}  // namespace quib
