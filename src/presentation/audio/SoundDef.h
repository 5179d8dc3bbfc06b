#pragma once

#include <boost/describe/enum.hpp>
#include <memory>

#include "engine/data/Asset.h"
#include "engine/sound/AudioGroup.h"
#include "presentation/audio/ItemPlaylist.h"

namespace quib {

class SoundSourceBase;

/// What a new play does if the sound already plays on the same target.
enum class SoundConcurrency { PlayMultiple, StopFormer, IgnoreLatter };
BOOST_DESCRIBE_ENUM(SoundConcurrency, PlayMultiple, StopFormer, IgnoreLatter)

/// One sound of the game: its clips, which of them comes next, and how they are played. It is a file of its
/// own, or stands in the field that points at it:
///
///     {"class": "SoundDef", "mixerGroup": "sounds/mixer/effects.json", "randomPitch": 0.05,
///      "mode": "PartialRandom", "items": [{"clip": "sounds/pop-1.ogg"}, {"clip": "sounds/pop-2.ogg"}]}
///
/// Sound::Play plays it.
class SoundDef : public Asset {
public:
    std::vector<SoundItem> items;
    float volume = 1;
    float randomVolume = 0;  // up to this much more or less
    float pitch = 1;
    float randomPitch = 0;
    float fadeInDuration = 0;
    float fadeOutDuration = 0;            // when it is stopped
    Ref<SoundSourceBase> sourceTemplate;  // what plays it; none: the usual one
    Ref<AudioGroup> mixerGroup;
    SoundItemSelection mode = SoundItemSelection::Sequential;
    bool continuous = false;  // one item after another, until it is stopped
    float probability = 1;    // that a play happens at all; in a continuous one, that the item changes
    float syncInterval = 0;   // music starts at a multiple of this on the audio clock
    SoundConcurrency concurrency = SoundConcurrency::PlayMultiple;
    bool stopWhenDestroyed = true;  // with the object that makes it, or plays to its end

    /// For code that says itself what comes next. Then the items and the mode don't matter.
    std::shared_ptr<Playlist> customPlaylist;

    /// At the first item of a new play, or none if there is nothing to play or its probability decided
    /// against it. Plays of a sound that isn't continuous share one, so each has the next item.
    std::shared_ptr<Playlist> GetPlaylist();
    /// What follows in a play under way, or none if it ends there.
    const SoundItem* Next(Playlist& playlist) const;

    bool HasEnabledItems() const { return CountEnabledItems() > 0; }
    /// It is always the same clip that follows itself.
    bool SingleItemLoop() const { return continuous && !customPlaylist && CountEnabledItems() == 1; }

    // The random amount that is added to the volume or the pitch of one item, or taken off.
    float RandomVolumeSample() const;
    float RandomPitchSample() const;

    // For the limits of the sources; see Sound::Play.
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
