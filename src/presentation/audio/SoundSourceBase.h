#pragma once

#include "core/Engine.h"
#include "core/objects/ObjectExtensions.h"
#include "engine/events/Multicast.h"
#include "engine/sound/AudioOutput.h"
#include "presentation/audio/SoundDef.h"
#include "presentation/audio/SoundFade.h"

namespace quib {

class SoundPool;
class SoundSourceBase;

/// The item that starts, with the volume and pitch that the caller passed to Play.
struct StartedPlayingArgs {
    SoundDef* sound;  // null if the item is played on its own
    const SoundItem* item;
    float volume;
    float pitch;
};

/// How a play ended.
struct FinishedPlayingArgs {
    bool stopped = false;  // false if it played to its end
    /// Whether it was stopped and no fade-out remains. False if it was interrupted, such as by being
    /// disabled.
    bool fadeSkipped = false;
};

/// Plays one sound at a time. Sound::Play takes a source from the pool; it belongs to the caller until it has
/// finished:
///
///     if (SoundSourceBase* source = Sound::Play(*this, spell)) source->FinishedPlaying.Subscribe(this, ...);
///
/// FinishedPlaying is raised exactly once per play, even if the object is disabled or destroyed, there is no
/// sound device, or the clip can't be read. It is never raised during the call that starts the play.
class SoundSourceBase : public Component, public DestroyWarning {
public:
    // Limits for each sound that uses this source as its template. 0 means no limit.
    int maxPlaysPerFrame = 0;
    int maxSameSoundPlaying = 0;

    Ref<AudioGroup> mixerGroup;  // for the current play
    /// Set by a queue while it plays a sound on its own object, which outlasts all scenes.
    bool isKeptAcrossSceneLoads = false;

    /// Raised by all sources except those of music, for each item, before its delay.
    static Multicast<SoundSourceBase*, StartedPlayingArgs>& StartedPlaying();
    /// Loses its listeners each time it is raised.
    Multicast<SoundSourceBase*, FinishedPlayingArgs> FinishedPlaying;

    /// Ends the previous play. Returns false if nothing plays; FinishedPlaying is then not raised.
    bool Play(SoundDef& playSound, float volume = 1, float pitch = 1);
    bool Play(SoundDef& playSound, std::shared_ptr<Playlist> playPlaylist, float volume = 1, float pitch = 1);
    bool Play(const SoundItem& item, Ref<AudioGroup> group, float volume = 1, float pitch = 1);

    /// Uses the sound's fade-out, unless that is skipped.
    void Stop(bool skipFadeOut = false);
    /// Only if it is playing this.
    void Stop(const SoundDef& stopSound, bool skipFadeOut = false);
    void Stop(const SoundItem& stopItem, bool skipFadeOut = false);
    void FadeIn(float seconds);
    void FadeOut(float seconds, bool stop);

    bool IsPlaying() const { return isPlaying; }  // until FinishedPlaying
    virtual bool IsPlaying(const SoundDef& checkSound) const { return isPlaying && sound == &checkSound; }
    virtual bool IsPlaying(const SoundItem& checkItem) const;
    SoundDef* PlayingSound() const { return sound.Get(); }
    virtual const SoundItem* PlayingItem() const = 0;

    /// Moves the sound to the pool before its object is destroyed, so that it can end or fade out properly.
    void OnBeforeDestroy() override;

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

    virtual bool CanPlay() const { return IsActiveAndEnabled(); }
    virtual void StartPlaying(const SoundItem& first) = 0;
    virtual void StopPlaying() = 0;
    virtual void UpdateVolume() = 0;

    /// The sound's next item, or null after the last.
    const SoundItem* NextItem() const;
    /// `chance` is added to the sound's own value.
    float ItemVolume(const SoundItem& item, float chance = 0) const;
    float ItemPitch(const SoundItem& item, float chance = 0) const;
    /// Clamps the pitch to what the mixer supports, so that every clip ends.
    static double SpeedAt(float pitch);
    /// Settings common to all sources.
    void Prepare(AudioOutput& output, const SoundItem& item, float pitch) const;

    void NotifyStart(const SoundItem& item);
    void Finish(FinishedPlayingArgs how);

    /// The fade of the whole sound, on top of the fades of its items.
    float Fade() const { return fade.Now(); }
    bool IsStopping() const { return isStopping; }

private:
    friend class SoundPool;

    bool Begin(SoundDef* newSound, Ref<AudioGroup> group, float volume, float pitch);
    void SceneUnloading(Scene* scene);

    Ref<SoundPool> pool;  // to return to
    Ref<SoundSourceBase> original;

    Ref<SoundDef> sound;
    std::shared_ptr<Playlist> playlist;
    float sourceVolume = 1;
    float sourcePitch = 1;
    SoundFade fade;
    bool isPlaying = false;
    bool isStopping = false;  // stops once the fade is over

    BOOST_DESCRIBE_CLASS(SoundSourceBase, (Component), (maxPlaysPerFrame, maxSameSoundPlaying, mixerGroup),
                         (), ())
};

}  // namespace quib
