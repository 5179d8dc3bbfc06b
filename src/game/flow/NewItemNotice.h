#pragma once

#include "core/Engine.h"
#include "engine/frame/World.h"
#include "engine/routines/Routine.h"

namespace quib {

/// Shows that something new was found: a component of the object that tells of it.
class NewItemNotice {
public:
    /// Something was found that the player hasn't looked at: the next place tells of it, too.
    struct News : WorldPart {
        bool areUnseen = false;
        bool areTold = false;  // in words: only once
    };

    virtual Routine NewMusicCoroutine() = 0;

protected:
    ~NewItemNotice() = default;
};

}  // namespace quib
