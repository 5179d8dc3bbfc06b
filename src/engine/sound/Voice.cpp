/*
 * Turns what the game sets on a voice into the orders that its playback follows. Volume and step
 * are forced into a usable range here, so no negative or infinite one gets through.
 */
#include "engine/sound/Voice.h"

#include <algorithm>
#include <cmath>

#include "engine/sound/Mixer.h"

namespace engine {

Voice::Voice(const AudioClip& clip, int64_t first, std::optional<double> startTime)
    : speed(double(clip.SampleRate()) / Mixer::sampleRate),
      source(clip.Open(first)),
      playback(*source, clip.SampleCount(), first, startTime) {
    progress.sample = reportedProgress.sample = first;
}

void Voice::StopAt(double time) {
    stopAt = Playback::WholeSample(time * Mixer::sampleRate);
}

Playback::Orders Voice::OrdersAt(float groupVolume) const {
    Playback::Orders orders;
    float product = volume * groupVolume;
    orders.volume = std::isfinite(product) ? std::max(product, 0.0f) : 0;
    double step = speed * pitch;
    // A pitch of 0 becomes a step of 1/16: sixteen steps for each sample of the clip.
    orders.step = step > slowest ? std::min(step, Playback::fastest) : slowest;  // even if it is NaN
    orders.loops = loops;
    orders.isStopped = isStopped;
    orders.diesAway = diesAway;
    orders.stopAt = stopAt;
    return orders;
}

}  // namespace engine
