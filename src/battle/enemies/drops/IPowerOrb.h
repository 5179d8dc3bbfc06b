#pragma once

#include "core/Engine.h"

namespace quib {

/// Pickups implement it: those with power for the special attack are counted, and break if there are too
/// many.
class IPowerOrb {
public:
    virtual bool HoldsPower() const = 0;
    virtual void Break() = 0;

protected:
    virtual ~IPowerOrb() = default;
};

}  // namespace quib
