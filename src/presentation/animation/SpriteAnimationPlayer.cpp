/*
 * Plays clips on an Animator and tells listeners and waiting routines when they end. Each play
 * becomes a numbered entry, in `plays` while its clip is shown and in `queue` before that. Begin
 * and Append add entries, and the animator's OnBeforeShowing event leads to Finish, which notifies
 * the listeners and then shows the next queued clip, the idle clip or nothing. Listeners may call
 * the player again, so entries are taken out of the lists before Notify runs, and `changes`
 * reveals whether a listener has started or stopped something.
 */
#include "presentation/animation/SpriteAnimationPlayer.h"

#include <algorithm>

#include "core/objects/ObjectExtensions.h"
#include "engine/animation/Animator.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/routines/Routine.h"

namespace quib {

REGISTER_COMPONENT(SpriteAnimationPlayer)

void SpriteAnimationPlayer::OnEnabled() {
    animator = targetAnimator;
    if (!animator) animator = Owner().GetInChildren<Animator>(Include::All);
    if (!animator) animator = &Owner().Add<Animator>();
    animator->SetIgnoresTimeScale(ignoresTimeScale);
    WhileEnabled(animator->OnBeforeShowing, &SpriteAnimationPlayer::EndClipThatIsOver);

    // The idle clip goes first, so that it stays if `playWhenEnabled` is null, and Play replaces
    // it otherwise.
    PlayIdle(idle);
    PlayConfig config{.loop = loop};
    if (destroyOnStop) config.onEnded = OnClipEnded(this, &SpriteAnimationPlayer::DestroyObject);
    Play(playWhenEnabled, config);
}

void SpriteAnimationPlayer::OnDisabled() {
    if (animator) animator->Forget();
    playing = nullptr;
    plays.clear();
    queue.clear();
    idleClip = nullptr;
    // Tells a Finish or Stop that is still notifying listeners not to go on, as `playing` is now
    // null.
    ++changes;
}

void SpriteAnimationPlayer::DestroyObject(const SpriteClip*, bool) {
    Owner().Destroy();
}

void SpriteAnimationPlayer::OnWillDisable() {
    if (CanPlay()) animator->ResetFields();
}

/// Starts the new clip before notifying the listeners of the old ones. So if a listener plays a clip itself,
/// that clip is the latest.
uint32_t SpriteAnimationPlayer::Begin(ClipRef clip, const PlayConfig& config) {
    // 0 stands for no play. Numbers start at 1, so IsUnderWay(0) is false and a routine waiting
    // for it ends at once.
    if (!clip || !CanPlay()) return 0;
    std::vector<Entry> ended = std::exchange(queue, {});
    if (!playing || playing->Clip() != clip.Get()) {
        std::move(plays.begin(), plays.end(), std::back_inserter(ended));
        plays.clear();
    }
    const uint32_t number = ++lastNumber;
    Show({clip, config, number});
    Notify(ended, false);
    return number;
}

void SpriteAnimationPlayer::Show(Entry entry) {
    ++changes;
    const PlayConfig& config = entry.config;
    const double time = config.resume && playing && !IsIdle(playing->Clip()) ? playing->Time() : 0;
    if (playing) playing->Stop();
    playing = &animator->StateOf(*entry.clip);
    playing->Play(config.loop, config.speed, time);
    plays.push_back(std::move(entry));
}

uint32_t SpriteAnimationPlayer::Append(ClipRef clip, const PlayConfig& config) {
    if (!playing) return Begin(clip, config);
    if (!clip) return 0;
    // Without this, a looping clip would not end by itself and the queue would keep waiting.
    playing->EndWithPass();
    queue.push_back({clip, config, ++lastNumber});
    return lastNumber;
}

Routine SpriteAnimationPlayer::PlayCoroutine(ClipRef clip, bool loop, float speed) {
    if (!clip || !CanPlay()) return {};
    return PlayCoroutine(clip, PlayConfig{speed, loop});
}

Routine SpriteAnimationPlayer::PlayCoroutine(ClipRef clip, PlayConfig config) {
    const uint32_t number = Begin(clip, config);
    // Waits for the number, not the clip, because the same clip may be played again or queued
    // twice.
    co_await While([this, number] { return IsUnderWay(number); });
}

Routine SpriteAnimationPlayer::QueueCoroutine(ClipRef clip, bool loop, float speed) {
    if (!clip || !CanPlay()) return {};
    return QueueCoroutine(clip, PlayConfig{speed, loop});
}

Routine SpriteAnimationPlayer::QueueCoroutine(ClipRef clip, PlayConfig config) {
    const uint32_t number = Append(clip, config);
    co_await While([this, number] { return IsUnderWay(number); });
}

/// Clips don't advance while their animator is disabled, so nothing must wait for them.
bool SpriteAnimationPlayer::IsUnderWay(uint32_t number) const {
    if (!ActiveAndEnabled(animator)) return false;
    auto isIt = [&](const Entry& entry) { return entry.number == number; };
    return std::any_of(plays.begin(), plays.end(), isIt) || std::any_of(queue.begin(), queue.end(), isIt);
}

void SpriteAnimationPlayer::PlayIdle(ClipRef clip, float speed) {
    if (SetIdle(clip, speed)) Begin(clip, {speed, true});
}

void SpriteAnimationPlayer::QueueIdle(ClipRef clip, float speed) {
    if (SetIdle(clip, speed)) Append(clip, {speed, true});
}

/// Returns true if the idle clip should play now.
bool SpriteAnimationPlayer::SetIdle(ClipRef clip, float speed) {
    if (!clip || !CanPlay()) return false;
    // Must be checked before `idleClip` changes, or the old idle clip would no longer be
    // recognised and would keep playing.
    const bool wasPlaying = playing && IsIdle(playing->Clip());
    idleClip = clip;
    idleSpeed = speed;
    return (!playing || wasPlaying) && queue.empty();
}

void SpriteAnimationPlayer::EndClipThatIsOver() {
    if (playing && playing->IsOver()) Finish(true);
}

void SpriteAnimationPlayer::Finish(bool completed) {
    const uint32_t before = changes;
    Notify(std::exchange(plays, {}), completed);
    if (changes != before) return;  // a listener has already started something else
    if (!queue.empty()) {
        Entry next = std::move(queue.front());
        queue.erase(queue.begin());
        Show(std::move(next));
    } else if (idleClip) {
        Show({idleClip, {idleSpeed, true}, ++lastNumber});
    } else {
        StopAll();
    }
}

void SpriteAnimationPlayer::Stop(ClipRef clip) {
    if (!playing) return;
    if (!clip) return StopAll();
    std::vector<Entry> dropped;
    // Goes backwards, so that erasing an entry doesn't shift those still to be visited. For a
    // queue of A, B, A, stopping A erases index 2, then 0.
    for (size_t i = queue.size(); i-- > 0;) {
        if (queue[i].clip != clip) continue;
        dropped.push_back(std::move(queue[i]));
        queue.erase(queue.begin() + i);
    }
    const uint32_t before = changes;
    Notify(dropped, false);
    // `changes` is compared first, because a listener may have stopped everything, leaving
    // `playing` null.
    if (changes == before && playing->Clip() == clip.Get()) Finish(false);
}

void SpriteAnimationPlayer::StopAll() {
    std::vector<Entry> ended = std::exchange(queue, {});
    std::move(plays.begin(), plays.end(), std::back_inserter(ended));
    plays.clear();
    // `playing` must not be null here; Stop and Finish ensure that. `idleClip` is kept, so it can
    // follow again when a later clip ends.
    playing->Stop();
    playing = nullptr;
    ++changes;
    Notify(ended, false);
    if (!playing) OnStopped();
}

bool SpriteAnimationPlayer::IsPlaying(ClipRef clip, bool checkQueue) const {
    if (!playing) return false;
    if (!clip || playing->Clip() == clip.Get()) return true;
    auto isIt = [&](const Entry& entry) { return entry.clip == clip; };
    return checkQueue && std::any_of(queue.begin(), queue.end(), isIt);
}

// `ended` must not be one of the player's own lists, since listeners may change those during the
// loop.
void SpriteAnimationPlayer::Notify(const std::vector<Entry>& ended, bool completed) {
    for (const Entry& entry : ended) {
        const std::optional<OnClipEnded>& listener = entry.config.onEnded;
        if (!listener || !listener->IsAlive()) continue;
        // An exception from one listener must not keep the others from being called.
        try {
            (*listener)(entry.clip.Get(), completed);
        } catch (...) {
            LogCurrentException(this, "the end of a clip");
        }
    }
}

}  // namespace quib
