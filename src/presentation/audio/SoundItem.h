#pragma once

#include "core/Engine.h"
#include "engine/references/Ref.h"
#include "engine/sound/AudioClip.h"

namespace quib {

/// One clip of a sound, and how it is played. Times are seconds of the clip as it was recorded: at twice the
/// pitch they take half as long.
struct SoundItem {
    bool enabled = true;
    Ref<AudioClip> clip{};
    float volume = 1;
    float pitch = 1;
    float probability = 1;  // that it is taken when it is its turn
    float startDelay = 0;
    float endDelay = 0;   // in effects it takes as long at any pitch
    float startTrim = 0;  // what is left out of the clip
    float endTrim = 0;
    float fadeIn = 0;
    float fadeOut = 0;

    float Probability() const { return enabled && clip ? probability : 0; }

    bool operator==(const SoundItem&) const = default;

    BOOST_DESCRIBE_CLASS(SoundItem, (),
                         (enabled, clip, volume, pitch, probability, startDelay, endDelay, startTrim, endTrim,
                          fadeIn, fadeOut),
                         (), ())
};

}  // namespace quib
