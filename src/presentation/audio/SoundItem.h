#pragma once

#include "core/Engine.h"
#include "engine/references/Ref.h"
#include "engine/sound/AudioClip.h"

namespace quib {

/// One clip of a sound, with its settings. Times are in seconds of the recorded clip: at double pitch they
/// take half as long.
struct SoundItem {
    bool enabled = true;
    Ref<AudioClip> clip{};
    float volume = 1;
    float pitch = 1;
    float probability = 1;  // that it is used when its turn comes
    float startDelay = 0;
    float endDelay = 0;   // for sound effects, independent of the pitch
    float startTrim = 0;  // seconds cut off the clip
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
