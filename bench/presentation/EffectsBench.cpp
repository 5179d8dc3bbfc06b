#include <benchmark/benchmark.h>

#include "engine/animation/SpriteClip.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"
#include "presentation/animation/SpriteAnimationPlayer.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {
namespace {

/// A clip of eight pictures that are never drawn.
struct Idle : SpriteClip {
    Idle() : SpriteClip(std::vector<Ref<Sprite>>(8), 1, true, {}) { OnLoaded(); }
};

/// A frame in which this many figures play clips.
void FrameWithPlayers(benchmark::State& state) {
    World world;
    Idle idle;
    for (int i = 0; i < state.range(0); ++i) {
        Object& figure = Object::Create("figure");
        figure.Add<SpriteRenderer>();
        figure.Add<SpriteAnimationPlayer>().PlayIdle(&idle);
    }
    for (auto _ : state)
        world.RunFrame(1.0 / 60);
}
BENCHMARK(FrameWithPlayers)->Arg(100)->Arg(1000);

/// Most effects of most elements are empty.
void PerformNothing(benchmark::State& state) {
    World world;
    Component& target = Object::Create("target").Add<SpriteAnimationPlayer>();
    Effect effect;
    for (auto _ : state)
        benchmark::DoNotOptimize(Dovarozuv::Perform(effect, target));
}
BENCHMARK(PerformNothing);

class Nothing : public SpecialEffect {
    Routine Perform(EffectTarget) override { return {}; }
};

/// Plays two events at different times to the end.
void PerformEvents(benchmark::State& state) {
    World world;
    Component& target = Object::Create("target").Add<SpriteAnimationPlayer>();
    Nothing nothing;
    Effect effect;
    effect.specialEffects = {{&nothing, 0.0f}, {&nothing, 0.01f}};
    for (auto _ : state) {
        for (int i = 0; i < 100; ++i)
            Dovarozuv::Perform(effect, target);
        world.RunFrame(0.1);
    }
    state.SetItemsProcessed(state.iterations() * 100);
}
BENCHMARK(PerformEvents);

}  // namespace
}  // namespace quib
