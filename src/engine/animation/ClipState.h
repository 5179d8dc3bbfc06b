#pragma once

#include <limits>
#include <memory>
#include <vector>

#include "engine/animation/SpriteClip.h"

namespace engine {

class Animator;

/// The playback state of a clip on an animated object. An animator keeps one for each clip that it has ever
/// played.
class ClipState : public Tracked {
public:
    /// The duration of a looping clip.
    static constexpr double endless = std::numeric_limits<double>::infinity();

    const SpriteClip* Clip() const { return clip.Get(); }

    /// Shows the clip from now on, starting at `time` seconds. Unless it loops, it is over as soon as its
    /// last frame shows, and stays there.
    void Play(bool loops = false, float speed = 1, double time = 0);
    void Stop() { weight = 0; }
    bool IsPlaying() const { return weight > 0; }

    /// Seconds since it started, regardless of its speed. Stops while the animator is disabled.
    double Time() const { return time; }
    double Duration() const { return duration; }
    /// True even if some microseconds are missing: the clip ends in the same frame as a wait of that length.
    bool IsOver() const;
    /// Lets a looping clip end with its current pass.
    void EndWithPass();

    /// The current frame.
    int Frame() const;

    /// Clips aren't blended: with any weight above 0, the clip shows.
    float weight = 0;

private:
    friend class Animator;

    struct MovedField {
        int index;  // into the animator's fields
        const FieldCurve* curve;
    };

    ClipState(Animator& animator, const SpriteClip& clip) : animator(animator), clip(&clip) {}

    /// True if it has just ended.
    bool Advance(double now);
    /// In seconds of the clip: over all passes, and in the current one.
    double WholePosition() const;
    double Position() const;
    /// Adds the events reached since the last call. They repeat with each pass of a loop.
    void TakeEvents(std::vector<const ClipEvent*>& passed);

    Animator& animator;
    const Ref<const SpriteClip> clip;
    double time = 0;
    double duration = 0;
    float speed = 1;
    double lastNow = 0;     // by the animator's clock
    double eventsUpTo = 0;  // a whole position; earlier events have been called
    std::vector<MovedField> fields;
};

}  // namespace engine
