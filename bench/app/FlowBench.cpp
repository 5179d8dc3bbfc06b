#include <benchmark/benchmark.h>

#include <optional>

#include "engine/basics/Time.h"
#include "engine/data/Assets.h"
#include "engine/frame/World.h"
#include "engine/scenes/Scenes.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/flow/GameManager.h"
#include "game/flow/GameStarter.h"

/// The cost of changing between scenes, with the game's own content. Frames run by hand, so waits are free
/// and only work is measured. Run it in the folder that holds `content`.
namespace quib {
namespace {

void RunUntil(World& world, auto isDone) {
    for (int i = 0; i < 2000 && !isDone(); ++i)
        world.RunFrame(1.0 / 50);
}

/// From nothing to the moment the title could be shown.
void StartUp(benchmark::State& state) {
    for (auto _ : state) {
        World world;
        world.assets.SetFolder("content");
        world.scenes.Load("scenes/loader.json");
        RunUntil(world, [] { return GameStarter::State() >= GameStarter::StartState::Ready; });
        state.counters["frames"] = world.time.Frame();
    }
}
BENCHMARK(StartUp)->Unit(benchmark::kMillisecond);

/// From the title into a battle and back: two changes.
void ChangeModes(benchmark::State& state) {
    World world;
    world.assets.SetFolder("content");
    world.scenes.Load("scenes/loader.json");
    RunUntil(world, [&] { return world.scenes.Find("scenes/title.json"); });
    const auto hasArrived = [] { return !GameManager::Instance()->IsLoading(); };
    RunUntil(world, hasArrived);
    for (auto _ : state) {
        GameManager::Instance()->LoadBattle(*Catalog::Current().Settings()->chapters.front());
        RunUntil(world, [&] { return hasArrived() && GameManager::Instance()->CurrentManager(); });
        GameManager::Instance()->LoadStartScene();
        RunUntil(world, [&] { return hasArrived() && !GameManager::Instance()->CurrentManager(); });
    }
}
BENCHMARK(ChangeModes)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace quib
