#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <fstream>
#include <functional>
#include <optional>

#include "adventure/Adventurer.h"
#include "app/MeasuredFrames.h"
#include "battle/flow/Battleground.h"
#include "engine/basics/Time.h"
#include "engine/data/Assets.h"
#include "engine/drawing/Window.h"
#include "engine/frame/Tasks.h"
#include "engine/scenes/Scenes.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/flow/GameManager.h"

/// How long the player waits for a change of scene, in real time and with all fades: from the press until
/// nothing covers the new scene any more. Also the slowest frame on the way, without the drawing: more than 4
/// ms are felt on a phone. The slowest drawing is the frame with the most new pictures. Run it in the folder
/// that holds `content`.
namespace quib {
namespace {

double Now() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

/// Runs like the real program, with a hidden window.
class RunningGame {
public:
    RunningGame() {
        world.assets.SetFolder("content");
        world.time.SetRealClock(&Now);
        world.tasks.StartThreads(7);
        world.scenes.Load("scenes/loader.json");
    }

    void RunUntil(const std::function<bool()>& isTrue) {
        while (!isTrue()) {
            frames.RunFrame();
            slowest = std::max(slowest, frames.logic.milliseconds);
            slowestDrawing = std::max(slowestDrawing, frames.drawing.milliseconds);
        }
    }

    static bool HasArrived() {
        const GameManager* game = GameManager::Instance();
        return game && !game->IsLoading() && !game->LoadingScreenFadingOut().IsRunning();
    }
    bool IsTitleThere() const { return world.scenes.Find("scenes/title.json") && HasArrived(); }

    World world;
    MeasuredFrames frames;
    double slowest = 0, slowestDrawing = 0;  // milliseconds
};

void ReportSlowest(benchmark::State& state, const RunningGame& game) {
    state.counters["slowest frame, ms"] = game.slowest;
    state.counters["slowest drawing, ms"] = game.slowestDrawing;
}

/// From the start of the program. 2.8 seconds of it are the splash, which begins once the driver has opened
/// the window.
void WayToTitle(benchmark::State& state) {
    for (auto _ : state) {
        const double start = Now();
        std::optional<RunningGame> game(std::in_place);
        state.counters["window, ms"] = 1e3 * (Now() - start);
        game->RunUntil([&] { return game->IsTitleThere(); });
        ReportSlowest(state, *game);
        state.PauseTiming();
        game.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(WayToTitle)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(1);

/// There and back, so that each round measures the same change.
void MeasureWay(benchmark::State& state, const std::function<RoutineHandle(int)>& go) {
    RunningGame game;
    game.RunUntil([&] { return game.IsTitleThere(); });
    int next = 0;
    const auto goOn = [&] {
        const RoutineHandle load = go(next++);
        game.RunUntil([&] { return !load.IsRunning() && RunningGame::HasArrived(); });
    };
    goOn();
    game.RunUntil([end = Now() + 0.5] { return Now() > end; });
    game.slowest = game.slowestDrawing = 0;
    for (auto _ : state)
        goOn();
    ReportSlowest(state, game);
}

void WayToNextLevel(benchmark::State& state) {
    MeasureWay(state, [](int number) {
        BattleChapter& chapter = *Catalog::Current().Settings()->chapters[1];
        GameManager& game = GameManager::Current();
        BattleLevel& level = *chapter.levels[number % 5];
        return game.LoadBattle(level, game.GetLoadingPreset(level.loadingPreset));
    });
}
BENCHMARK(WayToNextLevel)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(4);

void WayToNextRoom(benchmark::State& state) {
    MeasureWay(state, [](int number) {
        GameManager& game = GameManager::Current();
        const auto& rooms = Catalog::Current().Settings()->rooms;
        return game.LoadRoom(*rooms[number % rooms.size()], "", nullptr,
                             game.GetLoadingPreset(LoadingPreset::RoomWithDoor));
    });
}
BENCHMARK(WayToNextRoom)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(6);

/// Memory that belongs to this process alone.
double Megabytes() {
    std::ifstream file("/proc/self/status");
    double kilobytes = 0, sum = 0;
    for (std::string word; file >> word;)
        if (word == "RssAnon:" || word == "RssShmem:") file >> kilobytes, sum += kilobytes;
    return sum / 1024;
}

/// The title, a large battle, and the title again. The memory of an empty window is the driver's. Run this
/// benchmark alone: leftovers of others count.
void Memory(benchmark::State& state) {
    const auto measure = [&](RunningGame& game, const char* place, double driver) {
        game.RunUntil([end = Now() + 5] { return Now() > end; });
        state.counters[place] = Megabytes() - driver;
    };
    for (auto _ : state) {
        double driver = 0;
        {
            World world;
            Window window({.title = "", .isOffscreen = true});
            for (int i = 0; i < 10; ++i)
                world.RunFrame(window.WaitForNextFrame());
            driver = Megabytes();
        }
        RunningGame game;
        game.RunUntil([&] { return game.IsTitleThere(); });
        state.counters["driver, MB"] = driver;
        measure(game, "title, MB", driver);
        BattleChapter& chapter = *Catalog::Current().Settings()->chapters[8];
        GameManager::Current().LoadBattle(*chapter.levels[4]);
        game.RunUntil([&] { return !GameManager::Current().IsLoading(); });
        measure(game, "battle, MB", driver);
        GameManager::Current().LoadStartScene();
        game.RunUntil([&] { return !GameManager::Current().IsLoading(); });
        measure(game, "title again, MB", driver);
    }
}
BENCHMARK(Memory)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(1);

}  // namespace
}  // namespace quib
