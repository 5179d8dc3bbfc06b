#include "engine/sound/Resampler.h"

#include <gtest/gtest.h>

#include <cmath>
#include <numbers>
#include <vector>

namespace engine {
namespace {

constexpr int rate = 44'100;

/// In decibels relative to the original tone.
struct Heard {
    double tone;
    double others;
};

/// Resamples a tone so that it ends up at this frequency.
Heard Resample(double heardFrequency, double step) {
    constexpr int count = rate / 10;  // a whole number of waves
    std::vector<float> samples(size_t(count * step) + 2 * Resampler::maxReach);
    for (size_t i = 0; i < samples.size(); ++i)
        samples[i] = float(std::sin(2 * std::numbers::pi * heardFrequency / step * double(i) / rate));
    std::vector<float> out(count);
    Resampler::For(step).Run(samples.data(), 0.3, step, count, out.data());

    double angle = 2 * std::numbers::pi * heardFrequency / rate;
    double sine = 0, cosine = 0, all = 0;
    for (int i = 0; i < count; ++i) {
        sine += out[i] * std::sin(angle * i) * 2 / count;
        cosine += out[i] * std::cos(angle * i) * 2 / count;
        all += out[i] * out[i] * 2 / count;
    }
    double tone = sine * sine + cosine * cosine;
    return {10 * std::log10(tone), 10 * std::log10(std::abs(all - tone) + 1e-12)};
}

TEST(ResamplerTest, ATonePlayedUpToAnOctaveHigherOrLowerStaysPure) {
    for (double step : {0.5, 0.77, 0.95, 1.05, 1.3, 1.5, 2.0}) {
        for (double heard : {100.0, 1000.0, 4000.0, 6000.0, 12'000.0}) {
            if (heard / step > 14'000) continue;  // our sounds hardly contain higher frequencies
            EXPECT_NEAR(Resample(heard, step).tone, 0, 0.5) << heard << " Hz at " << step;
            EXPECT_LT(Resample(heard, step).others, -70) << heard << " Hz at " << step;
        }
    }
}

/// Otherwise it would alias to a low, unrelated tone.
TEST(ResamplerTest, TonesThatBecomeTooHighAreRemoved) {
    for (double step : {1.3, 1.5, 2.0})
        for (double heard : {27'000.0, 28'000.0, 35'000.0})
            EXPECT_LT(Resample(heard, step).tone, -60) << heard << " Hz at " << step;
}

}  // namespace
}  // namespace engine
