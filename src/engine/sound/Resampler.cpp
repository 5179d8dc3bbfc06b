/*
 * Computes a sound at places between its samples, with weights from tables. For makes the tables
 * on its first call, through Prepare and Window, and picks the one nearest to the speed. Run then
 * blends, for each output sample, the two rows of weights on either side of its place.
 */
#include "engine/sound/Resampler.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <numbers>

namespace engine {

// Four numbers at once. The compiler mustn't reorder a sum of floats by itself.
using Four = float __attribute__((vector_size(16)));

static Four FourAt(const float* numbers) {
    // Copied, because the address needn't be a multiple of 16.
    Four four;
    std::memcpy(&four, numbers, sizeof(four));
    return four;
}

const Resampler& Resampler::For(double step) {
    static const auto all = [] {
        struct {
            Resampler forSpeed[speeds];  // a quarter of an octave apart
        } made;
        for (int i = 0; i < speeds; ++i)
            made.forSpeed[i].Prepare(i == 0 ? shortReach : maxReach, std::exp2(i / 4.0));
        return made;
    }();
    // A step of 1.5 gives 2.34, rounded to 2: the table for a speed of 1.41. Steps below 1 share
    // the first table, and those beyond 4 the last.
    int speed = int(std::lround(4 * std::log2(std::max(step, 1.0))));
    return all.forSpeed[std::min(speed, speeds - 1)];
}

/// The Kaiser window, except for a factor. 0 is the middle, -1 and 1 are the ends.
static double Window(double place) {
    constexpr double steepness = 7;
    const double quarter = steepness * steepness * std::max(0.0, 1 - place * place) / 4;
    double sum = 1, part = 1;
    for (int i = 1; part > 1e-9 * sum; ++i)
        sum += part *= quarter / (i * i);
    return sum;
}

void Resampler::Prepare(int newReach, double speed) {
    reach = newReach;
    double highest = 0.92 / speed;  // relative to the highest frequency in the sound
    // One row more than there are phases, because Sum blends row 63 with row 64.
    for (int phase = 0; phase <= phases; ++phase) {
        double sum = 0;
        double exact[2 * maxReach] = {};
        for (int i = 0; i < 2 * reach; ++i) {
            double distance = i - (reach - 1) - double(phase) / phases;
            double angle = std::numbers::pi * highest * distance;
            exact[i] = (angle == 0 ? 1 : std::sin(angle) / angle) * Window(distance / reach);
            sum += exact[i];
        }
        // Each row adds up to 1, so that the volume doesn't waver with the place. This also
        // cancels the factor that Window leaves out.
        for (int i = 0; i < 2 * maxReach; ++i)
            weights[phase][i] = float(exact[i] / sum);
    }
}

template <int reach>
static void Sum(const float (*weights)[2 * Resampler::maxReach], int phases, const float* samples,
                double fraction, double step, int count, float* out) {
    for (int i = 0; i < count; ++i) {
        // Multiplied, not added up, so that rounding errors don't grow along the block.
        double place = fraction + i * step;
        int whole = int(place);
        float phase = float(place - whole) * float(phases);
        // As a float, the phase can round up to 64. Row 63 is the last with a row after it.
        int row = std::min(int(phase), phases - 1);
        Four before{};
        Four after{};
        for (int j = 0; j < 2 * reach; j += 4) {
            Four four = FourAt(&samples[whole + j]);
            before += FourAt(&weights[row][j]) * four;
            after += FourAt(&weights[row + 1][j]) * four;
        }
        // A place of 5.3 gives a phase of 19.2: row 19, and a fifth of the way to row 20.
        Four sum = before + (after - before) * (phase - float(row));
        out[i] = (sum[0] + sum[2]) + (sum[1] + sum[3]);
    }
}

void Resampler::Run(const float* samples, double fraction, double step, int count, float* out) const {
    auto* sum = reach == maxReach ? &Sum<maxReach> : &Sum<shortReach>;
    sum(weights, phases, samples, fraction, step, count, out);
}

}  // namespace engine
