#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <vector>

#include "core/Engine.h"
#include "engine/animation/ClipState.h"
#include "engine/events/Multicast.h"
#include "engine/objects/Component.h"

namespace quib {

/// Plays one clip at a time on an animated object. Others can wait behind it, and an idle clip loops whenever
/// nothing else plays:
///
///     player.PlayIdle(idle);
///     player.Play(walk, true);
///     co_await player.PlayCoroutine(attack);
///
/// A clip ends when it is over, is stopped, or gives way to another one. Routines that await it then go on,
/// even when the player or its animator is switched off. All operations ignore an unset clip, and a player
/// that is switched off does nothing.
class SpriteAnimationPlayer : public Component {
public:
    static constexpr int order = -40;  // others play something on it as soon as they wake up

    using ClipRef = Ref<const SpriteClip>;
    /// The clip, and whether it played to its end. Not called if the player is switched off meanwhile.
    using OnClipEnded = Listener<void, const SpriteClip*, bool>;

    struct PlayConfig {
        float speed = 1;
        bool loop = false;    // until it is stopped or replaced
        bool resume = false;  // as far in as the present clip is, unless that is the idle one
        std::optional<OnClipEnded> onEnded{};
    };

    /// Now, in place of what plays and all that waits. A clip that plays already starts again, and whatever
    /// listens to its end hears only of the new one's.
    void Play(ClipRef clip, bool loop = false, float speed = 1) { Play(clip, PlayConfig{speed, loop}); }
    void Play(ClipRef clip, const PlayConfig& config) { Begin(clip, config); }
    /// After all others. One that loops comes to the end of its pass first.
    void Queue(ClipRef clip, bool loop = false, float speed = 1) { Queue(clip, PlayConfig{speed, loop}); }
    void Queue(ClipRef clip, const PlayConfig& config) { Append(clip, config); }

    // The same, to be awaited until the clip ends. None if there is nothing to wait for.

    Routine PlayCoroutine(ClipRef clip, bool loop = false, float speed = 1);
    Routine PlayCoroutine(ClipRef clip, PlayConfig config);
    Routine QueueCoroutine(ClipRef clip, bool loop = false, float speed = 1);
    Routine QueueCoroutine(ClipRef clip, PlayConfig config);

    /// What loops from now on whenever nothing else plays.
    void PlayIdle(ClipRef clip, float speed = 1);
    /// The same, but the present idle clip comes to the end of its pass first.
    void QueueIdle(ClipRef clip, float speed = 1);

    /// This one, playing or waiting. What waits, or the idle clip, takes its place.
    /// Without a clip all of them, and the idle clip doesn't start.
    void Stop(ClipRef clip = {});

    /// Without a clip: whether anything plays, the idle clip included.
    bool IsPlaying(ClipRef clip = {}, bool checkQueue = false) const;
    bool IsIdle(ClipRef clip) const { return clip && idleClip == clip; }

    /// Playback has stopped, and nothing follows.
    Multicast<> OnStopped;

    /// Undoes what clips have changed in the object. For owners that are about to switch it off.
    void OnWillDisable();

    Ref<SpriteClip> idle;  // from the beginning

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct Entry {
        ClipRef clip;
        PlayConfig config;
        uint32_t number;  // of all that were ever played here
    };

    bool CanPlay() const { return IsActiveAndEnabled() && animator; }
    uint32_t Begin(ClipRef clip, const PlayConfig& config);
    uint32_t Append(ClipRef clip, const PlayConfig& config);
    void Show(Entry entry);
    bool SetIdle(ClipRef clip, float speed);
    void EndClipThatIsOver();
    void Finish(bool completed);
    void StopAll();
    void Tell(const std::vector<Entry>& ended, bool completed);
    bool IsUnderWay(uint32_t number) const;
    void DestroyObject(const SpriteClip*, bool);

    Ref<Animator> targetAnimator;  // none: the first one in the object or below it, or a new one
    bool ignoresTimeScale = false;
    Ref<SpriteClip> playWhenEnabled;
    bool loop = false;           // the one above
    bool destroyOnStop = false;  // the object, when that one ends

    Ref<Animator> animator;
    Ref<ClipState> playing;
    std::vector<Entry> plays;  // all that end with the playing clip
    std::vector<Entry> queue;
    ClipRef idleClip;
    float idleSpeed = 1;
    uint32_t lastNumber = 0;
    uint32_t changes = 0;  // of what plays

    BOOST_DESCRIBE_CLASS(SpriteAnimationPlayer, (Component), (idle), (),
                         (targetAnimator, ignoresTimeScale, playWhenEnabled, loop, destroyOnStop))
};

}  // namespace quib
