/*
 * Times whole world frames while two heroes are in the planning phase of a battle on a field of 8
 * by 8 cells. With argument 0 the battle runs bare; with 1 it also has monsters with signs, a
 * marker and a path line for both heroes, a camera and the canvas, so the difference is the price
 * of the interface. Everything is placed before the level starts, and a long warm-up keeps the
 * opening out of the measurement.
 */
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/camera/CameraMovementManagerXZ.h"
#include "battle/flow/input/BattleInputManager.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/hud/markers/UIPlayerPathLine.h"
#include "battle/hud/markers/UIPlayerSelection.h"
#include "engine/data/Assets.h"
#include "engine/objects/Copy.h"
#include "engine/ui/Canvas.h"

namespace quib {
namespace {

/// Twenty wounded monsters, each with its signs.
void AddMonsters(Grid& grid) {
    for (int i = 0; i < 20; ++i) {
        auto& monster = Object::Create("Monster", &grid.Owner()).Add<CellElement>([](CellElement& element) {
            element.Owner().Add<HitpointsModule>(
                [](HitpointsModule& module) { module.hitpoints = 5, module.maxHitpoints = 10; });
        });
        Copy(*Assets::Get<Object>("interface/above-monster.json"), &monster.Owner());
        Copy(*Assets::Get<Object>("interface/hitpoints-bar.json"), &monster.Owner());
        // Five in a row, from {0, 3} for the first to {4, 6} for the last. The heroes stand in row
        // 1, so no cell is used twice.
        grid.CellAt({i % 5, 3 + i / 5}).AddElement(monster);
    }
}

/// The ring below a hero and the line along his path.
void ShowPlan(PlayerElement& hero, Grid& grid) {
    auto show = [&](const char* file, auto find) {
        // Parent and player are set inside the callback that Copy offers for the new object, not
        // after Copy has returned.
        Copy(*Assets::Get<Object>(file), [&](Object& copy) {
            copy.SetParent(&grid.Owner());
            find(copy).SetPlayer(hero);
        });
    };
    // The return type auto& is needed: with plain auto the lambda would return a copy of the
    // component, and SetPlayer would miss the one on the screen.
    show("interface/selection.json", [](Object& copy) -> auto& { return *copy.Get<UIPlayerSelection>(); });
    show("interface/path-line.json", [](Object& copy) -> auto& { return *copy.Get<UIPlayerPathLine>(); });
}

/// A frame of planning, with or without the interface.
void FrameOfPlanning(benchmark::State& state) {
    World world;
    // Has to come before the first Assets::Get, which names its files relative to this folder.
    world.assets.SetFolder("content");
    auto& battle = Object::Create("Battle").Add<Battleground>();
    battle.Owner().Add<BattleInputManager>();
    Object& level = Object::Create("Level");
    auto& blueprint =
        level.Add<GridBlueprint>([](GridBlueprint& blueprint) { blueprint.field.assign(8, "........"); });
    auto& grid = level.Add<Grid>([&](Grid& grid) { grid.blueprint = &blueprint; });
    // The heroes hold pointers into this array, so it has to stay in place while frames are run.
    PlayerProfile profiles[2];
    profiles[0].name = PlayerProfile::QuibProfileName;
    profiles[1].name = "Zendri";
    for (int i : {0, 1}) {
        auto& hero = Object::Create("Hero", &level).Add<PlayerElement>([&](PlayerElement& hero) {
            hero.playerProfile = &profiles[i];
            hero.stepsPerTurn = 3;
        });
        // The heroes stand at {1, 1} and {4, 1}.
        grid.CellAt({i * 3 + 1, 1}).AddElement(hero);
        if (state.range(0)) ShowPlan(hero, grid);
    }
    if (state.range(0)) {
        AddMonsters(grid);
        Object::Create("Camera").Add<CameraMovementManagerXZ>();
        Object& canvas = Object::Create("Canvas").Add<Canvas>().Owner();
        for (const char* part : {"interface/curtains.json", "interface/battle.json"})
            Copy(*Assets::Get<Object>(part), &canvas);
    }
    battle.StartLevel(grid);
    // 300 frames of 0.02 make six seconds of game time, in which openings can play and buffers can
    // grow before anything is counted.
    for (int frame = 0; frame < 300; ++frame)
        world.RunFrame(0.02);
    const size_t before = Allocations();
    size_t frames = 0;
    for (auto _ : state) {
        // The step is tiny so that the battle hardly moves on while it is measured: 10,000 rounds
        // add up to one second of game time.
        world.RunFrame(0.0001);
        ++frames;
    }
    state.counters["allocations"] = double(Allocations() - before) / double(frames);
}
BENCHMARK(FrameOfPlanning)->ArgName("interface")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace quib
