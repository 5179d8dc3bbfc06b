#pragma once

#include "engine/objects/Object.h"

namespace quib {

/// A monster that aims at where it sees the heroes. While the player plans, the field shows where that will
/// be, so that the heroes can lure it.
class ILooksForHeroes {
public:
    virtual ~ILooksForHeroes() = default;

    /// The template for marks on the cells it will aim at. Null: they aren't shown.
    virtual const Object* GazeMark() const = 0;
};

}  // namespace quib
