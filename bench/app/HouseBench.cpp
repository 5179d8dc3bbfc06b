#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "adventure/Adventurer.h"
#include "adventure/hotspots/AdventureHotspot.h"
#include "adventure/input/TapTarget.h"
#include "adventure/rooms/SpawnPoint.h"
#include "adventure/walking/WalkRoute.h"
#include "engine/data/Assets.h"
#include "engine/scenes/Scenes.h"
#include "game/flow/GameManager.h"

/// The cost of a room, measured in the fullest one. Run it in the folder that holds `content`.
namespace quib {
namespace {

class Corridor {
public:
    Corridor() {
        world.assets.SetFolder("content");
        world.scenes.Load("scenes/corridor.json");
        for (int i = 0; i < 300 && !IsThere(); ++i)
            world.RunFrame(0.02);
        room = Adventurer::Main()->CurrentRoomInstance();
        for (int i = 0; i < 50; ++i)
            world.RunFrame(0.02);
    }

    template <class T>
    std::vector<T*> All() const {
        return room->Owner().AllInChildren<T>();
    }

    World world;
    Ref<Room> room;

private:
    static bool IsThere() {
        const Adventurer* adventurer = Adventurer::Main();
        return adventurer && adventurer->CurrentRoomInstance() && !GameManager::Current().IsLoading();
    }
};

/// Everything except drawing, while somebody walks around.
void RoomFrame(benchmark::State& state) {
    Corridor corridor;
    AdventureCharacter& walker = *Adventurer::Main()->CurrentCharacter();
    const auto spawns = corridor.All<SpawnPoint>();
    size_t next = 0;
    for (auto _ : state) {
        if (!walker.IsWalking()) walker.WalkTo(spawns[next++ % spawns.size()]->Position());
        corridor.world.RunFrame(1.0 / 60);
    }
    state.counters["walks"] = double(next);
}
BENCHMARK(RoomFrame)->Unit(benchmark::kMicrosecond);

/// Finds the way for a tap: from everywhere to everything.
void TapsWay(benchmark::State& state) {
    Corridor corridor;
    const auto spawns = corridor.All<SpawnPoint>();
    const auto hotspots = corridor.All<AdventureHotspot>();
    double slowest = 0;
    size_t next = 0;
    for (auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        const glm::vec2 from = spawns[next % spawns.size()]->Position();
        const glm::vec2 to =
            hotspots[next++ / spawns.size() % hotspots.size()]->WalkTo()->transform.WorldPosition();
        benchmark::DoNotOptimize(TapTarget(to));
        benchmark::DoNotOptimize(WalkRoute(from, to, true, GetWalkAngles(false)).Corners().size());
        const std::chrono::duration<double, std::micro> taken = std::chrono::steady_clock::now() - start;
        slowest = std::max(slowest, taken.count());
    }
    state.counters["slowest"] = slowest;
}
BENCHMARK(TapsWay)->Unit(benchmark::kMicrosecond)->Iterations(2000);

/// The scene with all its objects. Pictures are drawn on other threads.
void LoadRoom(benchmark::State& state) {
    Corridor corridor;
    const RoomAsset& room = *corridor.room->Asset();
    for (auto _ : state) {
        corridor.world.scenes.Unload(room.roomScene.path);
        corridor.world.RunFrame(1.0 / 60);
        corridor.world.scenes.Load(room.roomScene.path);
        corridor.world.RunFrame(1.0 / 60);
    }
}
BENCHMARK(LoadRoom)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace quib
