/*
 * Carries one play of a sound from start to end on a source. Play goes through Begin, which ends
 * the former play and resets the state, and then to StartPlaying. The end goes through Finish,
 * which lowers the sound's count, gives the source back to the pool and tells the listeners. Stop
 * gets there at once or by a fade-out that OnFrame completes.
 */
#include "presentation/audio/SoundSourceBase.h"

#include <algorithm>

#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "engine/scenes/Scenes.h"
#include "presentation/audio/SoundPool.h"

namespace quib {

void SoundSourceBase::OnEnabled() {
    WhileEnabled(World::Current().scenes.OnUnloading, &SoundSourceBase::SceneUnloading);
}

void SoundSourceBase::OnDisabled() {
    Finish({.stopped = true});
}

bool SoundSourceBase::Play(SoundDef& playSound, float volume, float pitch) {
    return Play(playSound, playSound.GetPlaylist(), volume, pitch);
}

bool SoundSourceBase::Play(SoundDef& playSound, std::shared_ptr<Playlist> playPlaylist, float volume,
                           float pitch) {
    const SoundItem* first = playPlaylist ? playPlaylist->Current() : nullptr;
    if (!first) return false;
    if (!Begin(&playSound, playSound.mixerGroup, volume, pitch)) return false;
    playlist = std::move(playPlaylist);
    // Finish takes this back, so it is raised only once Begin has succeeded.
    ++playSound.playingCount;
    fade = SoundFade::In(playSound.fadeInDuration);
    StartPlaying(*first);
    return true;
}

bool SoundSourceBase::Play(const SoundItem& item, Ref<AudioGroup> group, float volume, float pitch) {
    // Without a SoundDef this play is not counted, has no next item and stops without a fade-out.
    if (!Begin(nullptr, group, volume, pitch)) return false;
    StartPlaying(item);
    return true;
}

bool SoundSourceBase::Begin(SoundDef* newSound, Ref<AudioGroup> group, float volume, float pitch) {
    Finish({.stopped = true});
    if (isPlaying || !CanPlay()) return false;  // a listener may have started another play
    isPlaying = true;
    isStopping = false;
    sound = newSound;
    mixerGroup = group;
    sourceVolume = volume;
    sourcePitch = pitch;
    fade = {};
    return true;
}

Multicast<SoundSourceBase*, StartedPlayingArgs>& SoundSourceBase::StartedPlaying() {
    struct Listeners : WorldPart {
        Multicast<SoundSourceBase*, StartedPlayingArgs> all;
    };
    return World::Current().Part<Listeners>().all;
}

void SoundSourceBase::NotifyStart(const SoundItem& item) {
    StartedPlaying()(this, {sound.Get(), &item, sourceVolume, sourcePitch});
}

void SoundSourceBase::Finish(FinishedPlayingArgs how) {
    if (!isPlaying) return;
    // Cleared before anything else, so that a nested call of Finish returns at once.
    isPlaying = false;
    StopPlaying();
    if (sound) --sound->playingCount;
    sound = nullptr;
    playlist = nullptr;
    isKeptAcrossSceneLoads = false;
    // This only queues the source, so a listener below may still start a new play on it; the pool
    // then leaves it alone.
    if (pool) pool->Return(*this);

    // Remove the listeners first: they may play something else on this source at once, and subscribe again.
    const auto listeners = FinishedPlaying.Listeners();
    for (const auto& listener : listeners)
        FinishedPlaying.Unsubscribe(listener);
    // An earlier listener may have ended the life of a later one, and an exception from one must
    // not keep the rest from being told.
    for (const auto& listener : listeners) {
        try {
            if (listener.IsAlive()) listener(this, how);
        } catch (...) {
            LogCurrentException(this, "FinishedPlaying");
        }
    }
}

void SoundSourceBase::Stop(bool skipFadeOut) {
    // A second call would start the fade-out anew and delay the end.
    if (isStopping && !skipFadeOut) return;
    if (!skipFadeOut && sound && sound->fadeOutDuration > 0)
        FadeOut(sound->fadeOutDuration, true);
    else
        Finish({.stopped = true, .fadeSkipped = true});
}

void SoundSourceBase::Stop(const SoundDef& stopSound, bool skipFadeOut) {
    if (IsPlaying(stopSound)) Stop(skipFadeOut);
}

void SoundSourceBase::Stop(const SoundItem& stopItem, bool skipFadeOut) {
    if (IsPlaying(stopItem)) Stop(skipFadeOut);
}

bool SoundSourceBase::IsPlaying(const SoundItem& checkItem) const {
    const SoundItem* item = PlayingItem();
    return item && *item == checkItem;
}

void SoundSourceBase::FadeIn(float seconds) {
    isStopping = false;
    fade.Start(1, seconds);
}

void SoundSourceBase::FadeOut(float seconds, bool stop) {
    // With stop false the source goes on playing at fade 0, and FadeIn can bring it back.
    isStopping = stop;
    fade.Start(0, seconds);
}

void SoundSourceBase::OnFrame() {
    if (!isPlaying) return;
    if (isStopping && fade.IsOver())
        Finish({.stopped = true, .fadeSkipped = true});
    else
        UpdateVolume();
}

void SoundSourceBase::SceneUnloading(Scene* scene) {
    if (Owner().HomeScene() == scene) OnBeforeDestroy();
}

void SoundSourceBase::OnBeforeDestroy() {
    if (!isPlaying || !pool) return;
    // Moved to the pool's object first, so that it outlives its parent. Sound::Stop on the former
    // target no longer finds it.
    Owner().SetParent(&pool->Owner(), KeepPlace::InWorld);
    if (!sound || sound->stopWhenDestroyed) Stop();
}

const SoundItem* SoundSourceBase::NextItem() const {
    // Next may move the playlist on, so ask once per item.
    return sound && playlist ? sound->Next(*playlist) : nullptr;
}

float SoundSourceBase::ItemVolume(const SoundItem& item, float chance) const {
    // The chance is added before the factors: a volume of 0.8, a chance of 0.1, an item volume of
    // 0.5 and a source volume of 1 give 0.45.
    return ((sound ? sound->volume : 1) + chance) * item.volume * sourceVolume;
}

float SoundSourceBase::ItemPitch(const SoundItem& item, float chance) const {
    return ((sound ? sound->pitch : 1) + chance) * item.pitch * sourcePitch;
}

double SoundSourceBase::SpeedAt(float pitch) {
    // A pitch of 0 gives 0.0625, so a length can be divided by the result.
    return std::clamp(double(pitch), 1 / 16.0, 16.0);
}

void SoundSourceBase::Prepare(AudioOutput& output, const SoundItem& item, float pitch) const {
    output.SetClip(item.clip);
    output.SetPitch(pitch);
    output.SetGroup(mixerGroup);
    if (mixerGroup) return;
    const Object* parent = Owner().Parent();
    LogWarning("Sound {0} on {1} has no audio mixer group set", item.clip ? item.clip->Name() : "none",
               parent ? parent->Name() : Owner().Name());
}

}  // namespace quib
