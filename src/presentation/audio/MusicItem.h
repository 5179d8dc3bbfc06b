#pragma once

#include "core/math/Range.h"
#include "engine/data/Asset.h"
#include "presentation/audio/SoundItem.h"

namespace quib {

/// A looping piece of music, with an optional break between loops:
///
///     {"class": "MusicItem", "mainItem": {"clip": "music/battle-1.ogg"},
///      "breakItem": {"clip": "music/battle-1-break.ogg"}, "breakAfter": {"min": 2, "max": 3}}
class MusicItem : public Asset {
public:
    SoundItem mainItem;
    SoundItem breakItem;
    Range breakAfter;  // number of loops before a break; no breaks if the maximum is 0

private:
    BOOST_DESCRIBE_CLASS(MusicItem, (Asset), (mainItem, breakItem, breakAfter), (), ())
};

}  // namespace quib
