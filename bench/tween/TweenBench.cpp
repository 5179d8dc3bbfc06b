/*
 * Compares moving many dots in a plain loop with moving them by tweens, and times starting and
 * stopping as many tweens. Both ways of moving set the value with SetPlace, so the difference
 * between them is what the tweens add.
 */
#include <benchmark/benchmark.h>

#include <deque>

#include "Allocations.h"
#include "engine/basics/Time.h"
#include "engine/frame/World.h"
#include "tween/Animate.h"

namespace quib {
namespace {

constexpr int count = 10000;

struct Dot : Tracked {
    float place = 0;
};

void SetPlace(Dot& dot, float value) {
    dot.place = value;
}

/// The least code one would write by hand: an easing and a setter behind function pointers.
void MoveByHand(benchmark::State& state) {
    struct Movement {
        Dot* dot;
        void (*set)(Dot&, float);
        float (*ease)(float);
        float start, end;
    };
    std::deque<Dot> dots(count);
    std::vector<Movement> movements;
    // The easing slows down towards the end: at p = 0.5 it gives 0.75, which puts the dot at 75 of
    // 100.
    for (Dot& dot : dots)
        movements.push_back({&dot, &SetPlace, [](float p) { return 1 - (1 - p) * (1 - p); }, 0, 100});
    float position = 0;
    for (auto _ : state) {
        position += 1e-6f;
        for (const Movement& one : movements)
            one.set(*one.dot, one.start + (one.end - one.start) * one.ease(position));
        benchmark::ClobberMemory();
    }
}
BENCHMARK(MoveByHand);

void MoveByTweens(benchmark::State& state) {
    World world;
    Animate::EnableAccess<Dot, &Dot::place, &SetPlace>("place");
    std::deque<Dot> dots(count);
    // The huge duration keeps the tweens from ending while they are measured.
    for (Dot& dot : dots)
        Animate::To(dot, 1e6f, "place", 100.f);
    world.RunFrame(0.02);
    const size_t before = Allocations();
    for (auto _ : state) {
        world.OnFrame();
        benchmark::ClobberMemory();
    }
    // The sum over all frames, not an average, so even a single allocation shows.
    state.counters["allocations"] = double(Allocations() - before);
}
BENCHMARK(MoveByTweens);

void StartAndStop(benchmark::State& state) {
    World world;
    Animate::EnableAccess<Dot, &Dot::place, &SetPlace>("place");
    std::deque<Dot> dots(count);
    for (auto _ : state) {
        for (Dot& dot : dots)
            Animate::To(dot, 1, "place", 100.f);
        // One frame after the starts and one after the stops, so work left to the frame is timed
        // too.
        world.OnFrame();
        for (Dot& dot : dots)
            Animate::Stop(dot);
        world.OnFrame();
    }
}
BENCHMARK(StartAndStop);

}  // namespace
}  // namespace quib
