#pragma once

#include "presentation/audio/SoundItem.h"

namespace quib {

/// Says which item of a sound comes next.
class Playlist {
public:
    virtual ~Playlist() = default;

    /// False if there is none.
    virtual bool Advance() = 0;
    /// None before the first advance. Copy it: the next advance may change it.
    virtual const SoundItem* Current() const = 0;
};

}  // namespace quib
