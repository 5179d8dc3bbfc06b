#pragma once

#include "engine/objects/Object.h"

namespace quib {

/// Aims at where it sees the heroes. While the player plans, the field shows where that will be, so that the
/// heroes can lead it.
class ILooksForHeroes {
public:
    virtual ~ILooksForHeroes() = default;

    /// A template for each cell that he will aim at. None: it isn't shown.
    virtual const Object* GazeMark() const = 0;
};

}  // namespace quib
