#pragma once

#include "core/Engine.h"
#include "engine/routines/Routine.h"

namespace quib {

/// Shows that something new was found: a component of whatever tells of it.
class NewItemNotice {
public:
    virtual Routine NewMusicCoroutine() = 0;

protected:
    ~NewItemNotice() = default;
};

}  // namespace quib
