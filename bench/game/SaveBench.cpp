/*
 * Measures how long saving a complete game holds up the frame. A save with everything unlocked is
 * put into the SaveKeeper, and each round changes one value and writes it. The timer stops while
 * the preferences are flushed and a frame runs, so that work is not counted and the next round
 * doesn't start with it pending.
 */
#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/data/Preferences.h"
#include "engine/frame/Tasks.h"
#include "game/platform/Platformer.h"
#include "game/platform/Storage.h"
#include "game/save/SaveKeeper.h"

namespace quib {
namespace {

/// A player who has done and seen everything.
GameSave MakeFullSave() {
    GameSave save;
    for (const char* chapter :
         {"Tutorial", "Vorn", "Time", "Gear", "Quandril", "Spy", "Hell", "Slime", "Ghost", "Bonus"}) {
        save.UnlockChapter(chapter);
        save.CompleteChapter(chapter);
        // 16 levels in each of the 10 chapters make 160 completed levels.
        for (int level = 0; level < 16; ++level)
            save.SetLevelState(chapter, "Level_" + std::to_string(level), GameSave::LevelState::Completed);
    }
    GameSave::Variables visited;
    for (int i = 0; i < 800; ++i)
        visited["$House_node_" + std::to_string(i) + "_visits"] = "3";
    save.SetDialogVariables(std::move(visited));
    for (int i = 0; i < 300; ++i)
        save.SetAdventureFlag("House_flag_" + std::to_string(i));
    for (int i = 0; i < 60; ++i)
        save.CollectItem("ost_" + std::to_string(i));
    for (int i = 0; i < 7; ++i)
        save.SetProgressiveAchievementCount("aid_" + std::to_string(i), 100);
    return save;
}

/// How much longer the frame that saves takes. Writing to disk happens on another thread.
void WriteFullSave(benchmark::State& state) {
    const std::string folder = std::filesystem::temp_directory_path() / "quib-save-bench";
    // Held by a pointer so that the world can be destroyed by hand before the folder is removed.
    auto theWorld = std::make_unique<World>();
    World& world = *theWorld;
    world.tasks.StartThreads(1);
    world.Part<Preferences>().SetFolder(folder);
    Platformer::Current().UseService<Storage>();
    SaveKeeper& saves = SaveKeeper::Current();
    saves.Overwrite(MakeFullSave());
    int steps = 0;
    for (auto _ : state) {
        // The counter makes the content differ in each round, so no write can be passed over as
        // unchanged.
        saves.Save()->SetAdventureVariable("steps", ++steps);
        saves.Write();
        state.PauseTiming();
        world.Part<Preferences>().Flush();
        world.RunFrame(0.02);
        state.ResumeTiming();
    }
    // Has to be read here, as long as the world and its preferences exist.
    state.counters["bytes"] = double(world.Part<Preferences>().Get("SaveData").size());
    theWorld = nullptr;  // its thread may still be writing to the folder
    std::filesystem::remove_all(folder);
}
// The number of rounds is fixed because the untimed flush takes time as well, which the library
// would not see when choosing a number itself.
BENCHMARK(WriteFullSave)->Unit(benchmark::kMillisecond)->Iterations(300);

}  // namespace
}  // namespace quib
