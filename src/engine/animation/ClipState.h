#pragma once

#include <limits>
#include <memory>
#include <vector>

#include "engine/animation/SpriteClip.h"

namespace engine {

class Animator;

/// A clip on an animated object: whether it plays, and how far it is. An animator has one for each clip that
/// was ever played on it.
class ClipState : public Tracked {
public:
    /// The duration of a clip that plays round and round.
    static constexpr double endless = std::numeric_limits<double>::infinity();

    const SpriteClip* Clip() const { return clip.Get(); }

    /// Shows it from now on, starting after so many seconds of it. Unless it loops, it is over as soon as its
    /// last frame shows, and stays there.
    void Play(bool loops = false, float speed = 1, double time = 0);
    void Stop() { weight = 0; }
    bool IsPlaying() const { return weight > 0; }

    /// The seconds for which it has played, whatever its speed. They stand still while the animator is
    /// disabled.
    double Time() const { return time; }
    double Duration() const { return duration; }
    /// Even when only some microseconds are missing: it ends in the same frame as a wait of that length.
    bool IsOver() const;
    /// A looping clip then ends with the pass it is in.
    void EndWithPass();

    /// The frame that shows now.
    int Frame() const;

    /// Clips aren't blended: above 0 it shows.
    float weight = 0;

private:
    friend class Animator;

    struct MovedField {
        int index;  // among those that the animator knows
        const FieldCurve* curve;
    };

    ClipState(Animator& animator, const SpriteClip& clip) : animator(animator), clip(&clip) {}

    /// True if it has just come to its end.
    bool Advance(double now);
    /// In seconds of the clip: over all passes, and in the present one.
    double WholePosition() const;
    double Position() const;
    /// Adds the events that it came past since the last time. Each pass has all of them.
    void TakeEvents(std::vector<const ClipEvent*>& passed);

    Animator& animator;
    const Ref<const SpriteClip> clip;
    double time = 0;
    double duration = 0;
    float speed = 1;
    double lastNow = 0;     // by the animator's clock
    double eventsUpTo = 0;  // a whole position; those before it have been called
    std::vector<MovedField> fields;
};

}  // namespace engine
