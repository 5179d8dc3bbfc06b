#pragma once

#include "engine/objects/Object.h"

namespace quib {

/// Who aims at where he sees the heroes. While they plan the field shows where that will be, so that they can
/// lead him.
class ILooksForHeroes {
public:
    virtual ~ILooksForHeroes() = default;

    /// A template for each cell that he will aim at. None: it isn't shown.
    virtual const Object* GazeMark() const = 0;
};

}  // namespace quib
