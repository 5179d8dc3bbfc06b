/*
 * Times the mixing of 64 voices into one block of 512 samples. The mixer plays looping clips at
 * their own pitch or resampled, in mono or stereo, and a hand-written loop with linear
 * interpolation shows what the simplest resampling would cost.
 */
#include <benchmark/benchmark.h>

#include <cmath>

#include "engine/frame/World.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/Voice.h"

namespace engine {
namespace {

constexpr int voices = 64;
constexpr int samples = 512;

// One second of sound, quiet at 0.01 so that many voices can be added up. It is computed without
// random numbers and so is the same in each run.
std::vector<float> Noise() {
    std::vector<float> noise(Mixer::sampleRate);
    for (size_t i = 0; i < noise.size(); ++i)
        noise[i] = 0.01f * std::sin(float(i * i % 1000));
    return noise;
}

/// Baseline: the same mix with linear interpolation, which sounds worse.
void SumOfStraightLines(benchmark::State& state) {
    std::vector<float> noise = Noise();
    std::vector<float> out(2 * samples);
    for (auto _ : state) {
        for (int voice = 0; voice < voices; ++voice) {
            // The steps go from 0.9 to 1.089. The last place read is about 556, so whole + 1 stays
            // far inside the second of noise.
            float step = 0.9f + 0.003f * float(voice);
            for (int i = 0; i < samples; ++i) {
                // With a step of 0.9, sample 1 lies at place 0.9: nine tenths of the way from
                // noise[0] to noise[1].
                float place = float(i) * step;
                int whole = int(place);
                float sample = noise[whole] + (noise[whole + 1] - noise[whole]) * (place - float(whole));
                out[2 * i] += sample;
                out[2 * i + 1] += sample;
            }
        }
        benchmark::DoNotOptimize(out.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(SumOfStraightLines)->Unit(benchmark::kMicrosecond);

/// Each voice at its own pitch, or all as recorded.
void RenderVoices(benchmark::State& state, int channels, float pitchStep) {
    World world;
    auto& mixer = world.Part<Mixer>();
    AudioClip clip(Mixer::sampleRate, std::vector<std::vector<float>>(channels, Noise()));
    for (int i = 0; i < voices; ++i) {
        auto voice = mixer.Play(clip);
        // Without looping the voices would run out after a second of sound, and later rounds would
        // mix silence.
        voice->loops = true;
        // With a pitchStep of 0.003 the pitches go from 0.9055 to 1.0945. The added half keeps
        // them off exactly 1, so no voice escapes resampling; with a pitchStep of 0 they are all
        // exactly 1.
        voice->pitch = 1 + pitchStep * float(i - voices / 2 + 0.5f);
    }
    for (auto _ : state)
        benchmark::DoNotOptimize(mixer.Render(samples));
}
BENCHMARK_CAPTURE(RenderVoices, Mono, 1, 0.0f)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(RenderVoices, MonoResampled, 1, 0.003f)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(RenderVoices, StereoResampled, 2, 0.003f)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
