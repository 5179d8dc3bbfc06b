#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>

#include "battle/grid/field/CellElement.h"
#include "battle/grid/field/Grid.h"
#include "engine/data/Assets.h"
#include "engine/frame/World.h"
#include "engine/scenes/Scenes.h"

namespace quib {
namespace {

/// 20 x 16 cells with 60 elements, each with a picture and a shadow.
constexpr const char* level = R"([{"name": "Level", "angles": [90, 0, 0], "components": [
    {"class": "GridBlueprint",
     "field": ["  ################  ", " #................# ", "#..m..............m#", "#..................#",
               "....................", "..m..............m..", ".....m........m.....", ".....m........m.....",
               ".....m........m.....", ".....m........m.....", "..m..............m..", "....................",
               "#..................#", "#..m..............m#", " #................# ", "  ################  "],
     "legend": {"#": {"elements": ["wall.json"]}, "m": {"elements": ["wall.json"]}}},
    {"class": "Grid", "blueprint": "Level"}]}])";
constexpr const char* wall = R"({"name": "Wall", "components": [{"class": "CellElement"}], "children": [
    {"name": "Picture", "components": [{"class": "SpriteRenderer"}]},
    {"name": "Shadow", "components": [{"class": "SpriteRenderer", "sortingOrder": -1}]}]})";

void BuildLevel(benchmark::State& state) {
    const auto folder = std::filesystem::temp_directory_path() / "level-bench";
    std::filesystem::create_directories(folder);
    std::ofstream(folder / "level.json") << level;
    std::ofstream(folder / "wall.json") << wall;
    World world;
    world.assets.SetFolder(folder);
    size_t elements = 0;
    for (auto _ : state) {
        world.scenes.Load("level.json");
        world.RunFrame(0.02);
        state.PauseTiming();
        elements = world.scenes.FindFirst<Grid>()->Owner().AllInChildren<CellElement>().size();
        world.scenes.Unload("level.json");
        world.RunFrame(0.02);
        state.ResumeTiming();
    }
    state.counters["elements"] = double(elements);
    std::filesystem::remove_all(folder);
}
BENCHMARK(BuildLevel)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace quib
