#pragma once

#include "core/Engine.h"

namespace quib {

/// Implemented by doors. A locked door ignores its switches.
class IDoorLock {
public:
    virtual void SetDoorLocked(bool value) = 0;

protected:
    virtual ~IDoorLock() = default;
};

}  // namespace quib
