#pragma once

#include "core/Engine.h"

namespace quib {

/// Doors implement it: a locked one stays as it is, whatever its switches say.
class IDoorLock {
public:
    virtual void SetDoorLocked(bool value) = 0;

protected:
    virtual ~IDoorLock() = default;
};

}  // namespace quib
