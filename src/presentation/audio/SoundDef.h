#pragma once

#include <boost/describe/enum.hpp>
#include <memory>

#include "engine/data/Asset.h"
#include "engine/sound/AudioGroup.h"
#include "presentation/audio/ItemPlaylist.h"

namespace quib {

class SoundSourceBase;

/// What happens when a sound is played again on the same target.
enum class SoundConcurrency { PlayMultiple, StopFormer, IgnoreLatter };
BOOST_DESCRIBE_ENUM(SoundConcurrency, PlayMultiple, StopFormer, IgnoreLatter)

/// A sound: its clips, the order in which they play, and the settings for playing them. Can be a file of its
/// own, or written directly into the field that refers to it:
///
///     {"class": "SoundDef", "mixerGroup": "sounds/mixer/effects.json", "randomPitch": 0.05,
///      "mode": "PartialRandom", "items": [{"clip": "sounds/pop-1.ogg"}, {"clip": "sounds/pop-2.ogg"}]}
///
/// Played by Sound::Play.
class SoundDef : public Asset {
public:
    std::vector<SoundItem> items;
    float volume = 1;
    float randomVolume = 0;  // largest random change in either direction
    float pitch = 1;
    float randomPitch = 0;
    float fadeInDuration = 0;
    float fadeOutDuration = 0;            // used when the sound is stopped
    Ref<SoundSourceBase> sourceTemplate;  // template of the source; null: the default
    Ref<AudioGroup> mixerGroup;
    SoundItemSelection mode = SoundItemSelection::Sequential;
    bool continuous = false;  // plays one item after another until stopped
    float probability = 1;    // that it plays at all; for continuous sounds, that the next item differs
    float syncInterval = 0;   // music starts at a multiple of this on the audio clock
    SoundConcurrency concurrency = SoundConcurrency::PlayMultiple;
    bool stopWhenDestroyed = true;  // otherwise it plays to its end when its object is destroyed or hidden

    /// Replaces the items and the mode.
    std::shared_ptr<Playlist> customPlaylist;

    /// A playlist at the first item to play. Null if there is nothing to play or the probability was against
    /// it. Unless the sound is continuous, all plays share one playlist, so each gets the next item.
    std::shared_ptr<Playlist> GetPlaylist();
    /// The item that follows in a running play, or null at its end.
    const SoundItem* Next(Playlist& playlist) const;

    bool HasEnabledItems() const { return CountEnabledItems() > 0; }
    /// Whether the same clip repeats forever.
    bool SingleItemLoop() const { return continuous && !customPlaylist && CountEnabledItems() == 1; }

    // Random offsets for the volume and pitch of one item.
    float RandomVolumeSample() const;
    float RandomPitchSample() const;

    // Counters for the limits in Sound::Play.
    uint32_t lastPlayedFrame = 0;
    int playsThisFrame = 0;
    int playingCount = 0;

private:
    bool IsChosen() const;
    int CountEnabledItems() const;

    std::shared_ptr<Playlist> sharedPlaylist;

    BOOST_DESCRIBE_CLASS(SoundDef, (Asset),
                         (items, volume, randomVolume, pitch, randomPitch, fadeInDuration, fadeOutDuration,
                          sourceTemplate, mixerGroup, mode, continuous, probability, syncInterval,
                          concurrency, stopWhenDestroyed),
                         (), ())
};

}  // namespace quib
