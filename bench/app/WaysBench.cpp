#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <ctime>
#include <fstream>
#include <functional>
#include <optional>

#include "adventure/Adventurer.h"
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

/// How long the player waits on his ways, in real time and with all fades, from the press to the moment at
/// which nothing covers the place any more. And how long the slowest frame of it works, but for the drawing:
/// more than 4 ms are felt on a phone. The slowest drawing is the one with most new pictures. Start it in the
/// folder that holds `content`.
namespace quib {
namespace {

double Now(clockid_t clock) {
    timespec time;
    clock_gettime(clock, &time);
    return double(time.tv_sec) + 1e-9 * double(time.tv_nsec);
}

/// As the program runs it, with a window that nobody sees.
class RunningGame : public Tracked {
public:
    RunningGame() {
        world.OnDraw.Subscribe(this, &RunningGame::StartDrawing);
        window.emplace(WindowOptions{.title = "", .isOffscreen = true});
        world.OnDraw.Subscribe(this, &RunningGame::EndDrawing);
        world.assets.SetFolder("content");
        world.time.SetRealClock([] { return Now(CLOCK_MONOTONIC); });
        world.tasks.StartThreads(7);
        world.scenes.Load("scenes/loader.json");
    }
    ~RunningGame() {
        world.OnDraw.Unsubscribe(this, &RunningGame::StartDrawing);
        world.OnDraw.Unsubscribe(this, &RunningGame::EndDrawing);
    }

    void RunUntil(const std::function<bool()>& isTrue) {
        while (!isTrue()) {
            const double seconds = window->WaitForNextFrame();
            const double start = Now(CLOCK_THREAD_CPUTIME_ID);
            world.RunFrame(seconds);
            slowest = std::max(slowest, Now(CLOCK_THREAD_CPUTIME_ID) - start - drawn);
            slowestDrawing = std::max(slowestDrawing, drawn);
        }
    }

    static bool HasArrived() {
        const GameManager* game = GameManager::Instance();
        return game && !game->IsLoading() && !game->LoadingScreenFadingOut().IsRunning();
    }
    bool IsTitleThere() const { return world.scenes.Find("scenes/title.json") && HasArrived(); }

    World world;
    std::optional<Window> window;
    double slowest = 0, slowestDrawing = 0;

private:
    void StartDrawing() { drawingStart = Now(CLOCK_THREAD_CPUTIME_ID); }
    void EndDrawing() { drawn = Now(CLOCK_THREAD_CPUTIME_ID) - drawingStart; }

    double drawingStart = 0, drawn = 0;
};

void TellSlowest(benchmark::State& state, const RunningGame& game) {
    state.counters["slowest frame, ms"] = 1e3 * game.slowest;
    state.counters["slowest drawing, ms"] = 1e3 * game.slowestDrawing;
}

/// From the start of the program. 2.8 seconds of it are the splash.
void WayToTitle(benchmark::State& state) {
    for (auto _ : state) {
        RunningGame game;
        game.RunUntil([&] { return game.IsTitleThere(); });
        TellSlowest(state, game);
    }
}
BENCHMARK(WayToTitle)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(1);

/// There and back, so that each is measured anew.
void MeasureWay(benchmark::State& state, const std::function<RoutineHandle(int)>& go) {
    RunningGame game;
    game.RunUntil([&] { return game.IsTitleThere(); });
    int next = 0;
    const auto goOn = [&] {
        const RoutineHandle load = go(next++);
        game.RunUntil([&] { return !load.IsRunning() && RunningGame::HasArrived(); });
    };
    goOn();
    game.RunUntil([end = Now(CLOCK_MONOTONIC) + 0.5] { return Now(CLOCK_MONOTONIC) > end; });
    game.slowest = game.slowestDrawing = 0;
    for (auto _ : state)
        goOn();
    TellSlowest(state, game);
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

/// What belongs to this process alone.
double Megabytes() {
    std::ifstream file("/proc/self/status");
    double kilobytes = 0, sum = 0;
    for (std::string word; file >> word;)
        if (word == "RssAnon:" || word == "RssShmem:") file >> kilobytes, sum += kilobytes;
    return sum / 1024;
}

/// The title, a large battle, and the title after it. What a window takes that shows nothing is the driver's.
/// Call it alone: what others leave behind counts.
void Memory(benchmark::State& state) {
    const auto measure = [&](RunningGame& game, const char* place, double driver) {
        game.RunUntil([end = Now(CLOCK_MONOTONIC) + 5] { return Now(CLOCK_MONOTONIC) > end; });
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
