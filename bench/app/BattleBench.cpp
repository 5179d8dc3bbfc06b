#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <map>
#include <optional>
#include <thread>

#include "Allocations.h"
#include "app/MeasuredFrames.h"
#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "engine/basics/Random.h"
#include "engine/basics/Time.h"
#include "engine/data/Assets.h"
#include "engine/frame/Rehearsal.h"
#include "engine/frame/Tasks.h"
#include "engine/scenes/Scenes.h"
#include "game/catalog/BattleLevel.h"
#include "game/flow/GameManager.h"
#include "story/dialogue/DialogueSystem.h"

/// The cost of shipped battles, including everything seen and heard except the drawing. Run it in the folder
/// that holds `content`.
namespace quib {
namespace {

/// Without dialogues, and nobody dies.
class ShippedLevel {
public:
    explicit ShippedLevel(const std::string& path) {
        world.assets.SetFolder("content");
        world.scenes.Load("scenes/bedroom.json");
        RunUntil([] { return GameManager::Instance() && DialogueSystem::Instance(); });
        RunUntil([] { return !GameManager::Current().IsLoading(); });
        DialogueSystem::Instance()->Runner().SetViews({});
        level.blueprint.path = path;
        const LoadSettings atOnce;
        GameManager::Current().LoadBattle(level, &atOnce);
        RunUntil([&] { return world.scenes.Find(path) && !GameManager::Current().IsLoading(); });
        battle = &Battleground::Current();
        RunToDecision();
        for (const Ref<CellElement>& element : battle->AllElements())
            if (element->Hitpoints()) {
                element->Hitpoints()->Container().SetMaxHitpoints(many);
                element->Hitpoints()->Heal(many);
            }
    }

    void RunToDecision() {
        RunUntil([&] { return battle->CurrentPhase() == Phase::PlayerPlanification; });
    }
    void EndTurn() {
        battle->EndPlayerMovement();
        world.RunFrame(0.02);
        RunToDecision();
    }

    /// Runs like the game: tasks run on other threads, and no frame waits for a plan's preview.
    void RunByRealClock() {
        world.tasks.StartThreads(3);
        world.time.SetRealClock([] {
            return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
        });
    }

    World world;
    Ref<Battleground> battle;
    int frames = 0;

private:
    static constexpr int many = 1'000'000;

    template <class Condition>
    void RunUntil(const Condition& isTrue) {
        for (int i = 0; i < 5000 && !isTrue(); ++i, ++frames)
            world.RunFrame(0.02);
    }

    BattleLevel level;
};

void March(Battleground& battle, int turn) {
    for (const Ref<PlayerElement>& hero : battle.heroes.All())
        for (int i = 0; i < 4; ++i)
            hero->gamepad.OnMove((turn + i) % 2 ? glm::ivec2(0, 1) : glm::ivec2(1, 0));
}

void ShippedLevel10Turns(benchmark::State& state) {
    ShippedLevel level("levels/tutorial-5.json");
    level.frames = 0;
    for (auto _ : state)
        for (int turn = 0; turn < 10; ++turn) {
            March(*level.battle, turn);
            level.EndTurn();
        }
    state.counters["frames"] = double(level.frames) / double(state.iterations());
}
BENCHMARK(ShippedLevel10Turns)->Unit(benchmark::kMillisecond);

/// Frames while everybody acts, with a moment of planning for the heroes. Measures only the game's own
/// thread, so that other programs don't matter.
void BusiestFrame(benchmark::State& state, const char* path) {
    constexpr int momentToThink = 30;
    ShippedLevel level(path);
    level.RunByRealClock();
    std::vector<double> frames;  // microseconds
    int thought = 0;
    for (auto _ : state) {
        if (level.battle->CurrentPhase() == Phase::PlayerPlanification && ++thought > momentToThink) {
            thought = 0;
            state.PauseTiming();
            March(*level.battle, int(state.iterations()));
            level.battle->EndPlayerMovement();
            state.ResumeTiming();
        }
        const Work start = Work::SoFar();
        level.world.RunFrame(1.0 / 60);
        frames.push_back(1e3 * (Work::SoFar() - start).milliseconds);
        if (level.battle->CurrentPhase() != Phase::PlayerPlanification) continue;
        // Gives the preview as much time as it has in the game.
        state.PauseTiming();
        std::this_thread::sleep_for(std::chrono::milliseconds(16));
        state.ResumeTiming();
    }
    std::ranges::sort(frames);
    state.counters["elements"] = double(level.battle->AllElements().size());
    state.counters["slowest"] = frames.back();
    state.counters["slowest of 100"] = frames[frames.size() * 99 / 100];
}
BENCHMARK_CAPTURE(BusiestFrame, Bonus8, "levels/bonus-8.json")
    ->Unit(benchmark::kMicrosecond)
    ->Iterations(3000);
BENCHMARK_CAPTURE(BusiestFrame, Spy5, "levels/spy-5.json")->Unit(benchmark::kMicrosecond)->Iterations(3000);

/// Frames while the player thinks.
void FrameOfThinking(benchmark::State& state) {
    ShippedLevel level("levels/bonus-8.json");
    for (int i = 0; i < 300; ++i)
        level.world.RunFrame(0.02);
    const size_t before = Allocations();
    for (auto _ : state)
        level.world.RunFrame(0.0001);
    state.counters["allocations"] = double(Allocations() - before) / double(state.iterations());
}
BENCHMARK(FrameOfThinking)->Unit(benchmark::kMicrosecond);

/// How much more a boss's turn costs than waiting: his decisions, and everything seen of them.
void BossTurn(benchmark::State& state, const char* path) {
    ShippedLevel level(path);
    auto timeFrame = [&] {
        const auto start = std::chrono::steady_clock::now();
        level.world.RunFrame(0.02);
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    };
    constexpr int many = 200;
    double waiting = 0;
    for (int i = 0; i < many; ++i)
        waiting += timeFrame() / many;
    double slowest = 0;
    for (auto _ : state) {
        level.battle->EndPlayerMovement(true);
        double turn = 0;
        while (level.battle->CurrentPhase() != Phase::PlayerPlanification)
            if (const double frame = timeFrame(); level.battle->CurrentPhase() == Phase::Enemies) {
                turn += std::max(frame - waiting, 0.0);
                slowest = std::max(slowest, frame);
            }
        state.SetIterationTime(turn);
    }
    state.counters["slowest frame, us"] = slowest * 1e6;
}
BENCHMARK_CAPTURE(BossTurn, Vorn, "levels/vorn-5.json")
    ->Unit(benchmark::kMillisecond)
    ->UseManualTime()
    ->Iterations(60);
BENCHMARK_CAPTURE(BossTurn, Duskvane, "levels/time-5.json")
    ->Unit(benchmark::kMillisecond)
    ->UseManualTime()
    ->Iterations(60);
BENCHMARK_CAPTURE(BossTurn, Cogwyn, "levels/gear-5.json")
    ->Unit(benchmark::kMillisecond)
    ->UseManualTime()
    ->Iterations(60);

/// A finger drags the path on by one cell: path, costs, marks and possible combinations. The outcome is
/// simulated ahead; without a real clock, the frame waits for that.
void DragStep(benchmark::State& state, const char* path, bool waits) {
    ShippedLevel level(path);
    if (!waits) level.RunByRealClock();
    PlayerElement& hero = *level.battle->MainPlayer();
    glm::ivec2 direction{1, 0};
    for (auto _ : state) {
        hero.gamepad.OnMove(direction);
        hero.gamepad.OnMoveEnd();
        level.world.RunFrame(0.0001);
        direction = -direction;
    }
}
BENCHMARK_CAPTURE(DragStep, Alone, "levels/tutorial-5.json", false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(DragStep, WithItsOutcome, "levels/tutorial-5.json", true)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(DragStep, WithThatOfMany, "levels/bonus-8.json", true)->Unit(benchmark::kMicrosecond);

/// Once a turn the whole game is copied, within one frame. The next frame pays, too: it is the first to write
/// to the shared pages. Without a graphics card most of these are the driver's. Reports the best of all
/// tries, since the cost of a page depends on what else the machine does.
void CopyOfATurn(benchmark::State& state, bool isDrawn) {
    ShippedLevel level("levels/bonus-8.json");
    MeasuredFrames frames(isDrawn);
    for (int i = 0; i < 60; ++i)
        frames.RunFrame(1.0 / 60);
    std::map<std::string, Work> least;
    const auto keep = [&](const char* what, const Work& work) {
        const auto [known, isNew] = least.emplace(what, work);
        if (!isNew && work.milliseconds < known->second.milliseconds) known->second = work;
    };
    for (auto _ : state) {
        frames.RunFrame(1.0 / 60);
        keep("usual frame", frames.logic);
        const Work start = Work::SoFar();
        std::optional<Rehearsal> copy([](const std::string&) { return std::string(); });
        keep("copy", Work::SoFar() - start);
        frames.RunFrame(1.0 / 60);
        keep("logic after it", frames.logic);
        keep("drawing after it", frames.drawing);
        copy.reset();
        frames.RunFrame(1.0 / 60);
    }
    for (const auto& [what, work] : least) {
        state.counters[what + ", ms"] = work.milliseconds;
        state.counters[what + ", pages"] = work.pages;
    }
}
BENCHMARK_CAPTURE(CopyOfATurn, Undrawn, false)->Unit(benchmark::kMillisecond)->Iterations(50);
BENCHMARK_CAPTURE(CopyOfATurn, Drawn, true)->Unit(benchmark::kMillisecond)->Iterations(50);

}  // namespace
}  // namespace quib
