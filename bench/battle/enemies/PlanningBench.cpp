#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>

#include "battle/SkirmishData.h"
#include "battle/enemies/elements/EnemyElement.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/field/Grid.h"
#include "engine/data/Assets.h"
#include "engine/frame/World.h"
#include "engine/scenes/Scenes.h"

namespace quib {
namespace {

/// 30 monsters on a field of 20 × 16 plan one after another, since each has to know where the earlier ones
/// are going.
void Plan30Monsters(benchmark::State& state, std::vector<std::string> field) {
    const auto folder = std::filesystem::temp_directory_path() / "planning-bench";
    for (const auto& [path, text] : SkirmishData(field)) {
        std::filesystem::create_directories((folder / path).parent_path());
        std::ofstream(folder / path) << text;
    }
    World world;
    world.assets.SetFolder(folder);
    auto& battle = Object::Create("Battle").Add<Battleground>();
    world.scenes.Load("level.json");
    world.RunFrame(0.02);
    battle.StartLevel(*world.scenes.FindFirst<Grid>());
    while (battle.CurrentPhase() != Phase::PlayerPlanification)
        world.RunFrame(0.02);
    const auto monsters = battle.AllOf<EnemyElement>();
    int walking = 0;
    for (auto _ : state) {
        walking = 0;
        for (const Ref<EnemyElement>& monster : monsters)
            walking += monster->PrepareMove();
        for (const Ref<EnemyElement>& monster : monsters)
            monster->OnPathsDecided();
    }
    state.counters["monsters"] = double(monsters.size());
    state.counters["walking"] = double(walking);
    std::filesystem::remove_all(folder);
}

const std::vector<std::string> open{
    "c.....c....c......c.", "...c.....c.....c....", "......c......c......", "..c....#....#....c..",
    "....................", "c....#........#....c", "....................", "..c......Q.......c..",
    "..........V.........", "c..................c", "....#..........#....", "..c.....c...c.....c.",
    "....................", "c....c....c....c...c", "....................", "..c....c....c....c.."};
const std::vector<std::string> shut{
    "c.....c....c......c.", "...c.....c.....c....", "......c......c......", "..c....#....#....c..",
    "....................", "c....#..####..#....c", "........#..#........", "..c.....#Q.#.....c..",
    "........#.V#........", "c.......####.......c", "....#..........#....", "..c.....c...c.....c.",
    "....................", "c....c....c....c...c", "....................", "..c....c....c....c.."};
BENCHMARK_CAPTURE(Plan30Monsters, WhoCanReachTheHeroes, open)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Plan30Monsters, WhoCannotReachAnybody, shut)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace quib
