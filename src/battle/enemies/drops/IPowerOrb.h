#pragma once

#include "core/Engine.h"

namespace quib {

/// Implemented by pickups. The battle limits how many of them hold power for the special attack, and breaks
/// the rest.
class IPowerOrb {
public:
    virtual bool HoldsPower() const = 0;
    /// False once it is taken or broken, even if it is still in its cell.
    virtual bool CanBePickedUp() const = 0;
    virtual void Break() = 0;

protected:
    virtual ~IPowerOrb() = default;
};

}  // namespace quib
