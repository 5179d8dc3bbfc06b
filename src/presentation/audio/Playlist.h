#pragma once

#include "presentation/audio/SoundItem.h"

namespace quib {

/// Decides which item of a sound plays next.
class Playlist {
public:
    virtual ~Playlist() = default;

    /// Returns false if there is no next item.
    virtual bool Advance() = 0;
    /// Null before the first call of Advance. Copy the item, because Advance may change it.
    virtual const SoundItem* Current() const = 0;
};

}  // namespace quib
