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

/// An item that begins, and by how much the caller made it louder and higher.
struct StartedPlayingArgs {
    SoundDef* sound;  // none if the item is played alone
    const SoundItem* item;
    float volume;
    float pitch;
};

/// How a play ended.
struct FinishedPlayingArgs {
    bool stopped = false;      // otherwise it ran out
    bool fadeSkipped = false;  // it was stopped, and has no fade left; false if it was cut off from outside
};

/// Plays a sound. Sound::Play takes one from the pool; until it says that it has finished, it is the
/// caller's:
///
///     if (SoundSourceBase* source = Sound::Play(*this, spell)) source->FinishedPlaying.Subscribe(this, ...);
///
/// Every play ends and says so once, even when its object is switched off or destroyed, without a sound
/// device, and with a clip that can't be read. But it never does within the call that starts it.
class SoundSourceBase : public Component, public DestroyListener {
public:
    // As a template, it says this for each sound that it plays. 0 is no limit.
    int maxPlaysPerFrame = 0;
    int maxSameSoundPlaying = 0;

    Ref<AudioGroup> mixerGroup;  // of what it plays now

    /// For all sources except those of music. Tells each item before its delay.
    static Multicast<SoundSourceBase*, StartedPlayingArgs>& StartedPlaying();
    /// Forgets its listeners when it has told them.
    Multicast<SoundSourceBase*, FinishedPlayingArgs> FinishedPlaying;

    /// Ends the play before. False if nothing plays now: then no end will be told.
    bool Play(SoundDef& playSound, std::shared_ptr<Playlist> playPlaylist, float volume = 1, float pitch = 1);
    bool Play(const SoundItem& item, Ref<AudioGroup> group, float volume = 1, float pitch = 1);

    /// Lets it fade out as its sound says, unless that is skipped.
    void Stop(bool skipFadeOut = false);
    void FadeIn(float seconds);
    void FadeOut(float seconds, bool stop);

    bool IsPlaying() const { return isPlaying; }  // from the start until it has finished
    virtual bool IsPlaying(const SoundDef& checkSound) const { return isPlaying && sound == &checkSound; }
    SoundDef* PlayingSound() const { return sound.Get(); }
    virtual const SoundItem* PlayingItem() const = 0;

    /// Its object is about to go: the sound stays, and ends or fades out as it should.
    void OnWillDestroy() override;

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

    virtual bool CanPlay() const { return IsActiveAndEnabled(); }
    virtual void StartPlaying(const SoundItem& first) = 0;
    virtual void StopPlaying() = 0;
    virtual void UpdateVolume() = 0;

    /// The sound's next item. None if that was the last one.
    const SoundItem* NextItem() const;
    /// `chance` is added to what the sound says.
    float ItemVolume(const SoundItem& item, float chance = 0) const;
    float ItemPitch(const SoundItem& item, float chance = 0) const;
    /// The mixer plays nothing faster or slower, so that all comes to an end.
    static double SpeedAt(float pitch);
    /// Sets what all kinds of sources set alike.
    void Prepare(AudioOutput& output, const SoundItem& item, float pitch) const;

    void TellStart(const SoundItem& item);
    void Finish(FinishedPlayingArgs how);

    /// How far everything it plays is faded in.
    float Fade() const { return fade.Now(); }
    bool IsStopping() const { return isStopping; }

private:
    friend class SoundPool;

    bool Begin(SoundDef* newSound, Ref<AudioGroup> group, float volume, float pitch);
    void SceneUnloading(Scene* scene);

    Ref<SoundPool> pool;  // to which it goes back
    Ref<SoundSourceBase> original;

    Ref<SoundDef> sound;
    std::shared_ptr<Playlist> playlist;
    float sourceVolume = 1;
    float sourcePitch = 1;
    SoundFade fade;
    bool isPlaying = false;
    bool isStopping = false;  // when the fade is over

    BOOST_DESCRIBE_CLASS(SoundSourceBase, (Component), (maxPlaysPerFrame, maxSameSoundPlaying, mixerGroup),
                         (), ())
};

}  // namespace quib
