/*
 * Times a save on its way to JSON and back, and the comparison of two saves. The structs are
 * described with Boost.Describe, which lets the general functions for records walk through their
 * members without code for each type.
 */
#include <benchmark/benchmark.h>

#include "engine/data/Record.h"
#include "engine/fields/StoredDictionary.h"
#include "engine/frame/World.h"

namespace engine {
namespace {

struct Level {
    bool isUnlocked = true;
    int stars = 2;
    int turns = 14;
    float seconds = 93.37f;
    std::string lastHero = "none";
};
// A new member has to be added to this list too, or code that goes by the description won't see
// it.
BOOST_DESCRIBE_STRUCT(Level, (), (isUnlocked, stars, turns, seconds, lastHero))

struct Save {
    StoredDictionary<std::string, StoredDictionary<std::string, Level>> chapters;
};
BOOST_DESCRIBE_STRUCT(Save, (), (chapters))

/// About 2,000 fields.
Save MakeSave() {
    Save save;
    // Naming a key is enough to create a level with its default values: 10 chapters with 40 levels
    // of 5 fields each.
    for (int chapter = 0; chapter < 10; ++chapter)
        for (int level = 0; level < 40; ++level)
            save.chapters["chapter " + std::to_string(chapter)]["level " + std::to_string(level)];
    return save;
}

void WriteSave(benchmark::State& state) {
    Save save = MakeSave();
    for (auto _ : state)
        benchmark::DoNotOptimize(ToJson(save));
    state.counters["bytes"] = double(ToJson(save).size());
}
BENCHMARK(WriteSave)->Unit(benchmark::kMillisecond);

void ReadSave(benchmark::State& state) {
    World world;
    std::string text = ToJson(MakeSave());
    for (auto _ : state) {
        // Starts empty in each round, so creating the entries is measured as well.
        Save save;
        FromJson(save, text, "save");
        benchmark::DoNotOptimize(save);
    }
}
BENCHMARK(ReadSave)->Unit(benchmark::kMillisecond);

void CompareSaves(benchmark::State& state) {
    // Equal saves are the slowest case, because no difference can end the comparison early.
    Save one = MakeSave(), other = one;
    for (auto _ : state)
        benchmark::DoNotOptimize(AreEqual(one, other));
}
BENCHMARK(CompareSaves)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace engine
