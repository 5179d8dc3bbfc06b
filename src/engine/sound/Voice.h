#pragma once

#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioGroup.h"
#include "engine/sound/Playback.h"

namespace engine {

/// One playing of a clip, as the game sees it. Mixer::Play creates it. Its progress changes at the start of a
/// frame.
class Voice {
public:
    float volume = 1;
    float pitch = 1;
    bool loops = false;
    Ref<AudioGroup> group;

    /// Fades out within a moment, so that there is no click.
    void Stop() { isStopped = true; }
    /// Stops a little slower, or a loud sound would seem to be chopped off.
    void DieAway() { isStopped = diesAway = true; }
    /// At a time of the audio clock, to the sample.
    void StopAt(double time);

    /// True from the call that started it until the clip ran out or was stopped.
    bool IsPlaying() const { return !isStopped && !progress.hasEnded; }
    /// The number of the current sample.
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
    bool diesAway = false;
    int64_t stopAt = Playback::Orders().stopAt;
    Playback::Progress progress;

    // Shared by both threads, under the lock of Mixdown:
    Playback::Orders orders;
    Playback::Progress reportedProgress;
    bool isSent = false;

    // Only for the audio thread, once the voice has been sent:
    Playback playback;
    Voice* next = nullptr;
};

}  // namespace engine
