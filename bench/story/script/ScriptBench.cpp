/*
 * Times how long it takes to read a generated dialogue script and to start one of its nodes. Both
 * benchmarks share the text from MakeScript. The second sets up a world with a runner, a command
 * and views before its timed loop, and counts allocations as well.
 */
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"
#include "story/script/DialogueRunner.h"
#include "story/script/ScriptReader.h"

namespace quib {
namespace {

/// As much text as in a whole game: 200 nodes in 60 KB.
std::string MakeScript() {
    // The else branch sets the variable to false, so a node that is started again takes the same
    // branch as before.
    std::string text;
    for (int i = 0; i < 200; ++i)
        text += "title: Room_" + std::to_string(i) + R"(
---
<<open true>>
<<if $seen_wardrobe>>
    none: [dname=Zendri/][sprofile=Zendri/]I waved at my coat.
    none: [dname=Quib/][sprofile=Quib/]And?
<<else>>
    <<set $seen_wardrobe to false>>
    none: [dname=Zendri/][sprofile=Zendri/]That's only my coat.
    none: [dname=Quib/][sprofile=Quib/]It waved.
<<endif>>
===
)";
    return text;
}

void ReadAllScripts(benchmark::State& state) {
    const std::string text = MakeScript();
    for (auto _ : state) {
        // A new list for each pass, so that none begins with the mistakes of the one before.
        std::vector<std::string> mistakes;
        benchmark::DoNotOptimize(ReadScript("bench", text, mistakes));
    }
    state.counters["bytes"] = double(text.size());
}
BENCHMARK(ReadAllScripts)->Unit(benchmark::kMillisecond);

class Player : public engine::Component, public DialogueView {
public:
    void Open(bool) {}

private:
    BOOST_DESCRIBE_CLASS(Player, (engine::Component), (), (), ())
};
REGISTER_COMPONENT(Player)

/// Two lines, two commands, a condition, and five views.
void PlayNode(benchmark::State& state) {
    engine::World world;
    engine::Object& object = engine::Object::Create("runner");
    DialogueRunner& runner = object.Add<DialogueRunner>();
    Player& player = object.Add<Player>();
    runner.commands.Add("open", &player, &Player::Open);
    // One player stands in for all five views.
    runner.SetViews(std::vector<engine::Ref<DialogueView>>(5, &player));
    std::vector<std::string> mistakes;
    const auto script = ReadScript("bench", MakeScript(), mistakes);
    // One start ahead of the count keeps out what only the first start allocates.
    runner.StartNode(script, "Room_0");
    const size_t before = Allocations();
    for (auto _ : state)
        runner.StartNode(script, "Room_0");
    // The average per start: 300 allocations in 100 passes give 3.
    state.counters["allocations"] = double(Allocations() - before) / double(state.iterations());
}
BENCHMARK(PlayNode)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace quib
