#pragma once

#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioGroup.h"
#include "engine/sound/Playback.h"

namespace engine {

/// One playing of a clip, as the game sees it; Mixer::Play makes it. What it tells changes at the start of a
/// frame.
class Voice {
public:
    float volume = 1;
    float pitch = 1;
    bool loops = false;
    Ref<AudioGroup> group;

    /// It fades within a moment, so that no click is heard.
    void Stop() { isStopped = true; }
    /// At a time of the audio clock, to the sample.
    void StopAt(double time);

    /// True from the call that started it until the clip ran out or was stopped.
    bool IsPlaying() const { return !isStopped && !progress.hasEnded; }
    /// The number of the sample it has come to.
    int64_t Sample() const { return progress.sample; }

private:
    friend class Mixdown;
    friend class Mixer;

    static constexpr double slowest = 1.0 / 16;  // whatever is played ends some day

    Voice(const AudioClip& clip, int64_t first, std::optional<double> startAt);

    Playback::Orders OrdersAt(float groupVolume) const;

    const double speed;  // at which the clip sounds as it was recorded
    const std::shared_ptr<SampleSource> source;
    bool isStopped = false;
    int64_t stopAt = Playback::Orders().stopAt;
    Playback::Progress progress;

    // Both threads', under the lock of Mixdown:
    Playback::Orders orders;
    Playback::Progress toldProgress;
    bool isSent = false;

    // The audio thread's, from the first time that it is sent:
    Playback playback;
    Voice* next = nullptr;
};

}  // namespace engine
