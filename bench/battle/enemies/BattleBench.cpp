#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>

#include "battle/SkirmishData.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "engine/basics/Random.h"
#include "engine/data/Assets.h"
#include "engine/frame/World.h"
#include "engine/scenes/Scenes.h"

namespace quib {
namespace {

/// 30 turns against 12 monsters, at 50 frames a second. Nobody dies, so that there is always much to do.
void Battle30Turns(benchmark::State& state) {
    constexpr int turnCount = 30, many = 1'000'000;
    const auto folder = std::filesystem::temp_directory_path() / "battle-bench";
    for (const auto& [path, text] :
         SkirmishData({"c..s....#..c", "..Q....s....", "c.V..#....m.", "....c..s....", "..#......#..",
                       "s....m......", "....#....c..", "c..........s"})) {
        std::filesystem::create_directories((folder / path).parent_path());
        std::ofstream(folder / path) << text;
    }
    World world;
    world.assets.SetFolder(folder);
    auto& battle = Object::Create("Battle").Add<Battleground>();
    size_t frames = 0, monsters = 0;
    int damage = 0;
    for (auto _ : state) {
        state.PauseTiming();
        world.random.Seed(1);
        world.scenes.Load("level.json");
        world.RunFrame(0.02);
        battle.StartLevel(*world.scenes.FindFirst<Grid>());
        monsters = 0;
        for (const Ref<CellElement>& element : battle.AllElements()) {
            monsters += element->Is(ElementKind::Enemy);
            if (!element->Hitpoints()) continue;
            element->Hitpoints()->Container().SetMaxHitpoints(many);
            element->Hitpoints()->Heal(many);
        }
        frames = 0;
        state.ResumeTiming();
        for (int turn = 0; turn < turnCount; ++turn) {
            while (battle.CurrentPhase() != Phase::PlayerPlanification) {
                world.RunFrame(0.02);
                ++frames;
            }
            for (const Ref<PlayerElement>& hero : battle.heroes.All())
                for (int i = 0; i < 4; ++i)
                    hero->gamepad.OnMove((turn + i) % 2 ? glm::ivec2(0, 1) : glm::ivec2(1, 0));
            battle.EndPlayerMovement();
        }
        state.PauseTiming();
        damage = many - battle.MainPlayer()->Hitpoints()->Hitpoints();
        world.scenes.Unload("level.json");
        world.RunFrame(0.02);
        state.ResumeTiming();
    }
    state.counters["frames"] = double(frames);
    state.counters["monsters"] = double(monsters);
    state.counters["damage"] = double(damage);  // dealt to the heroes
    std::filesystem::remove_all(folder);
}
BENCHMARK(Battle30Turns)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace quib
