#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <vector>

#include "core/Engine.h"
#include "engine/animation/ClipState.h"
#include "engine/events/Multicast.h"
#include "engine/objects/Component.h"

namespace quib {

/// Plays one clip at a time on an animated object. Others can be queued, and an idle clip loops while nothing
/// else plays:
///
///     player.PlayIdle(idle);
///     player.Play(walk, true);
///     co_await player.PlayCoroutine(attack);
///
/// A clip ends when it is over, stopped or replaced. Routines waiting for it then continue, even if the
/// player or its animator is disabled. All functions ignore a null clip, and do nothing while the player is
/// disabled.
class SpriteAnimationPlayer : public Component {
public:
    static constexpr int order = -40;  // before others, which play clips when they wake

    using ClipRef = Ref<const SpriteClip>;
    /// Receives the clip, and whether it played to its end. Not called if the player is disabled meanwhile.
    using OnClipEnded = Listener<void, const SpriteClip*, bool>;

    struct PlayConfig {
        float speed = 1;
        bool loop = false;    // until it is stopped or replaced
        bool resume = false;  // starts at the current clip's time, unless that is the idle clip
        std::optional<OnClipEnded> onEnded{};
    };

    /// Replaces the current clip and clears the queue. If the clip is already playing, it restarts, and its
    /// earlier listeners are only called when the new play ends.
    void Play(ClipRef clip, bool loop = false, float speed = 1) { Play(clip, PlayConfig{speed, loop}); }
    void Play(ClipRef clip, const PlayConfig& config) { Begin(clip, config); }
    /// Plays the clip after all others. A looping clip finishes its current pass first.
    void Queue(ClipRef clip, bool loop = false, float speed = 1) { Queue(clip, PlayConfig{speed, loop}); }
    void Queue(ClipRef clip, const PlayConfig& config) { Append(clip, config); }

    // The same, as a routine that ends with the clip. Empty if there is nothing to wait for.

    Routine PlayCoroutine(ClipRef clip, bool loop = false, float speed = 1);
    Routine PlayCoroutine(ClipRef clip, PlayConfig config);
    Routine QueueCoroutine(ClipRef clip, bool loop = false, float speed = 1);
    Routine QueueCoroutine(ClipRef clip, PlayConfig config);

    /// Sets the clip that loops while nothing else plays.
    void PlayIdle(ClipRef clip, float speed = 1);
    /// The same, but lets the current idle clip finish its pass first.
    void QueueIdle(ClipRef clip, float speed = 1);

    /// Stops this clip, or removes it from the queue. The next queued clip or the idle clip follows. Without
    /// a clip, stops everything, including the idle clip.
    void Stop(ClipRef clip = {});

    /// Without a clip, returns whether anything plays, including the idle clip.
    bool IsPlaying(ClipRef clip = {}, bool checkQueue = false) const;
    bool IsIdle(ClipRef clip) const { return clip && idleClip == clip; }

    /// Raised when playback has stopped and nothing follows.
    Multicast<> OnStopped;

    /// Undoes the changes that clips have made to the object. Call this before disabling it.
    void OnWillDisable();

    Ref<SpriteClip> idle;  // the initial idle clip

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct Entry {
        ClipRef clip;
        PlayConfig config;
        uint32_t number;  // consecutive number of this play
    };

    bool CanPlay() const { return IsActiveAndEnabled() && animator; }
    uint32_t Begin(ClipRef clip, const PlayConfig& config);
    uint32_t Append(ClipRef clip, const PlayConfig& config);
    void Show(Entry entry);
    bool SetIdle(ClipRef clip, float speed);
    void EndClipThatIsOver();
    void Finish(bool completed);
    void StopAll();
    void Notify(const std::vector<Entry>& ended, bool completed);
    bool IsUnderWay(uint32_t number) const;
    void DestroyObject(const SpriteClip*, bool);

    Ref<Animator> targetAnimator;  // null: the first one on the object or below it, or a new one
    bool ignoresTimeScale = false;
    Ref<SpriteClip> playWhenEnabled;
    bool loop = false;           // whether `playWhenEnabled` loops
    bool destroyOnStop = false;  // destroys the object when `playWhenEnabled` ends

    Ref<Animator> animator;
    Ref<ClipState> playing;
    std::vector<Entry> plays;  // all that end together with the current clip
    std::vector<Entry> queue;
    ClipRef idleClip;
    float idleSpeed = 1;
    uint32_t lastNumber = 0;
    uint32_t changes = 0;  // counts changes of the current clip

    BOOST_DESCRIBE_CLASS(SpriteAnimationPlayer, (Component), (idle), (),
                         (targetAnimator, ignoresTimeScale, playWhenEnabled, loop, destroyOnStop))
};

}  // namespace quib
