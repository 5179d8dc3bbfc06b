#pragma once

#include "core/math/Range.h"
#include "engine/data/Asset.h"
#include "presentation/audio/SoundItem.h"

namespace quib {

/// A piece of music that loops, and what may be played between two of its loops:
///
///     {"class": "MusicItem", "mainItem": {"clip": "music/battle-1.ogg"},
///      "breakItem": {"clip": "music/battle-1-break.ogg"}, "breakAfter": {"min": 2, "max": 3}, "tempo": 126}
class MusicItem : public Asset {
public:
    SoundItem mainItem;
    SoundItem breakItem;
    Range breakAfter;  // so many loops; without a maximum there is no break
    float tempo =
        0;  // beats a minute: other music then comes at the end of a bar, and needn't wait for the loop's
    int beats = 4;  // in a bar

private:
    BOOST_DESCRIBE_CLASS(MusicItem, (Asset), (mainItem, breakItem, breakAfter, tempo, beats), (), ())
};

}  // namespace quib
