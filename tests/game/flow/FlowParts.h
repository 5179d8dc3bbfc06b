/*
 * Gives tests a loading screen and two game modes that have no game in them but leave a trace in a
 * shared log. The log is a part of the current world, so the components and the test reach the
 * same list, and the order of its lines is the order of events. Levels and rooms are passed on to
 * the real game manager, so its loading is what gets tested.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/frame/World.h"
#include "engine/objects/Component.h"
#include "game/catalog/BattleLevel.h"
#include "game/flow/AdventureMode.h"
#include "game/flow/BattleMode.h"
#include "game/flow/GameManager.h"
#include "game/flow/LoadingScreen.h"

namespace quib {

/// Logs what happens in a test of the game's flow, in order.
struct FlowLog : WorldPart {
    static void Add(std::string text) { World::Current().Part<FlowLog>().lines.push_back(std::move(text)); }
    std::vector<std::string> lines;
};

/// Takes 0.1 s to appear and to disappear.
class SlowLoadingScreen : public Component, public LoadingScreen {
public:
    const LoadSettings& DefaultSettings() const override { return settings; }
    bool IsUp() const override { return isUp; }
    Routine FadeIn(LoadSettings) override {
        // A screen that is already up ends here, without a log line or a wait, so a second call
        // during one load doesn't show.
        if (std::exchange(isUp, true)) co_return;
        FlowLog::Add("screen comes");
        co_await Wait::ForUnscaledSeconds(0.1);
    }
    Routine FadeOut(LoadSettings) override {
        // Falls before the wait, so IsUp() is false for the 0.1 s in which the screen still
        // disappears.
        isUp = false;
        FlowLog::Add("screen goes");
        co_await Wait::ForUnscaledSeconds(0.1);
    }

    void CloseMenus() override { FlowLog::Add("menus close"); }

    LoadSettings settings;
    bool isUp = false;

private:
    BOOST_DESCRIBE_CLASS(SlowLoadingScreen, (Component), (settings), (), ())
};

/// A battle mode without a battle. Its data can make it fail.
class FakeBattleMode : public Component, public BattleMode {
public:
    Routine Load() override { return Step("battle loads", failsToLoad); }
    Routine Unload() override { return Step("battle unloads", failsToUnload); }
    RoutineHandle LoadLevel(BattleLevel& level, const LoadSettings* settings, bool) override {
        FlowLog::Add("level " + level.identifier);
        // The empty handle tells the caller that no load has begun; the level is logged all the
        // same.
        if (refusesLevels) return {};
        return GameManager::Instance()->LoadLevelCoroutine({{level.blueprint, true}}, settings);
    }
    bool CanReturnToSpaceship() const override { return !keepsHeroes; }

private:
    static Routine Step(std::string name, bool fails) {
        // The name is logged before the wait and the failure comes after it, so a failing step
        // still leaves its line in the log.
        FlowLog::Add(name);
        co_await NextFrame();
        if (fails) throw std::runtime_error(name + ": no");
    }

    bool failsToLoad = false;
    bool failsToUnload = false;
    bool refusesLevels = false;
    bool keepsHeroes = false;

    BOOST_DESCRIBE_CLASS(FakeBattleMode, (Component), (), (),
                         (failsToLoad, failsToUnload, refusesLevels, keepsHeroes))
};

class FakeAdventureMode : public Component, public AdventureMode {
public:
    Routine Load() override { return {}; }
    Routine Unload() override { return {}; }
    RoutineHandle LoadRoom(RoomAsset& room, const std::string& spawnPoint, SpawnArgumentPtr,
                           const LoadSettings* settings) override;
    const RoomAsset* CurrentRoom() const override { return currentRoom.Get(); }

private:
    Ref<const RoomAsset> currentRoom;

    BOOST_DESCRIBE_CLASS(FakeAdventureMode, (Component), (), (), ())
};

}  // namespace quib
