/*
 * Plays one sound against the audio clock, block by block. Follow takes the orders and sets the
 * target of the volume; Advance finds where in the block the sound begins and stops, lets Mix add
 * it to the output, and moves `place` on. Mix copies the samples if it can and resamples them
 * otherwise. Once `isSilent` is set, Advance does nothing more.
 */
#include "engine/sound/Playback.h"

#include <algorithm>
#include <cmath>

#include "engine/sound/Resampler.h"
#include "engine/sound/SampleSource.h"

namespace engine {

static constexpr int64_t never = std::numeric_limits<int64_t>::max();

Playback::Playback(SampleSource& source, int64_t length, int64_t first, std::optional<double> startAt)
    : source(source), length(length), first(first), startAt(startAt), place(double(first)), end(length) {}

int64_t Playback::WholeSample(double time) {
    // Adding 0.51 sends a half upwards even if rounding errors left it a little short: 100.4999
    // becomes 101, just like 100.5.
    return int64_t(std::floor(time + 0.51));
}

bool Playback::IsExact() const {
    return orders.step == 1 && place == std::floor(place);
}

void Playback::Follow(const Orders& newOrders) {
    orders = newOrders;
    // Looping doesn't revive a sound that is past its end. When looping is switched off, the
    // current pass is played out: with a length of 1000 and a place of 2500, the end becomes 3000.
    if (orders.loops && place < double(end))
        end = never;
    else if (!orders.loops && end == never)
        end = (int64_t(place) / length + 1) * length;
    const bool diesAway = orders.diesAway && orders.volume > 0;
    SetTarget(orders.isStopped ? 0 : orders.volume, diesAway ? dyingLength : rampLength);
}

void Playback::SetTarget(float volume, int length) {
    if (!hasBegun) gain = gainTarget = volume;
    // Follow brings the same target again and again, and a ramp restarted each time would never
    // arrive. One with more than `length` samples left is shortened, though.
    if (gainTarget == volume && rampLeft <= length) return;
    gainTarget = volume;
    gainStep = (gainTarget - gain) / float(length);
    rampLeft = length;
}

Playback::Progress Playback::ReportProgress() const {
    bool hasEnded = isSilent || place > double(end) - 1e-6;
    return {hasEnded ? 0 : int64_t(std::max(place, 0.0)) % length, hasEnded, isSilent};
}

void Playback::Advance(int64_t clock, int count, float* const* sides) {
    if (isSilent) return;
    int from = hasBegun ? 0 : Begin(clock, count, sides);
    // With `stopAt` at 1000, a clock of 900 and 256 samples, the sound is heard up to index 100.
    int until = int(std::clamp<int64_t>(orders.stopAt - clock, from, count));
    if (sides && hasBegun) {
        float* const heard[] = {sides[0] + from, sides[1] + from};
        Mix(until - from, heard);
    } else {
        // Nothing is heard of the ramp here, so it is finished at once, and a stopped sound ends
        // with this block.
        gain = gainTarget;
        rampLeft = 0;
    }
    if (hasBegun) place += (until - from) * orders.step;
    int reach = IsExact() ? 0 : Resampler::For(orders.step).Reach();  // the last samples ring on
    isSilent =
        orders.stopAt <= clock + count || place >= double(end) + reach || (orders.isStopped && rampLeft == 0);
}

/// Returns the index in the piece from which the sound is heard.
int Playback::Begin(int64_t clock, int count, bool isHeard) {
    if (!startAt) {
        hasBegun = !isHeard || source.IsReady();
        return hasBegun ? 0 : count;
    }
    // At its original speed a sound starts on a whole sample and stays as it is. Otherwise its first samples
    // are heard a little early, just as its last ones ring on: where two sounds meet, they add up to one. A
    // sound that comes late starts where it would be by now, or the next one would begin before it ends.
    bool isExact = orders.step == 1;
    double start = isExact ? double(WholeSample(*startAt)) : *startAt;
    double reach = isExact ? 0 : Resampler::For(orders.step).Reach() / orders.step;
    double from = std::max(0.0, std::ceil(start - reach - double(clock)));
    if (from >= count) return count;
    hasBegun = true;
    // With a start at 1000, a clock of 900 and a step of 1, `from` is 100 and `place` is `first`.
    // With a step of 2 and a reach of 16, `from` is 92 and `place` lies 16 samples before `first`.
    place = double(first) + (double(clock) - start + from) * orders.step;
    return int(from);
}

void Playback::Mix(int count, float* const* sides) {
    if (count == 0) return;
    // Blocks of 256 at a step of 16 need at most 4080 + 32 samples, and 4128 fit. A longer block
    // or a larger step would overrun this.
    float samples[2][int(maxBlockLength * fastest) + 2 * Resampler::maxReach];
    float resampled[2][maxBlockLength];
    float gains[maxBlockLength];
    float* const channels[] = {samples[0], samples[1]};
    FillGains(gains, count);

    const Resampler& resampler = Resampler::For(orders.step);
    bool isExact = IsExact();
    double whole = std::floor(place);
    if (isExact) {
        ReadSamples(int64_t(whole), count, channels);
    } else {
        int reach = resampler.Reach();
        int needed = int(place - whole + (count - 1) * orders.step) + 2 * reach;
        // Puts the sample at `whole` at index reach - 1, where Run expects it.
        ReadSamples(int64_t(whole) - reach + 1, needed, channels);
        for (int i = 0; i < source.ChannelCount(); ++i)
            resampler.Run(samples[i], place - whole, orders.step, count, resampled[i]);
    }
    for (int side = 0; side < 2; ++side) {
        int channel = std::min(side, source.ChannelCount() - 1);
        const float* heard = isExact ? samples[channel] : resampled[channel];
        for (int i = 0; i < count; ++i)
            sides[side][i] += gains[i] * heard[i];
    }
}

/// Gives silence before the first sample and after the last one.
void Playback::ReadSamples(int64_t from, int count, float* const* channels) {
    int before = int(std::clamp<int64_t>(first - from, 0, count));
    int until = int(std::clamp<int64_t>(end - from, before, count));
    float* inside[2] = {};
    for (int i = 0; i < source.ChannelCount(); ++i) {
        std::fill_n(channels[i], before, 0.0f);
        std::fill(channels[i] + until, channels[i] + count, 0.0f);
        inside[i] = channels[i] + before;
    }
    if (until > before) source.Read(from + before, until - before, inside);
}

void Playback::FillGains(float* gains, int count) {
    int ramp = std::min(count, rampLeft);
    for (int i = 0; i < ramp; ++i)
        gains[i] = gain += gainStep;
    rampLeft -= ramp;
    // The added steps leave a rounding error; this lands exactly on the target.
    if (rampLeft == 0) gain = gainTarget;
    std::fill(gains + ramp, gains + count, gain);
}

}  // namespace engine
