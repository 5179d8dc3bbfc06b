#pragma once

#include "core/Engine.h"
#include "engine/frame/World.h"
#include "engine/routines/Routine.h"

namespace quib {

/// Shows that something new was found. Implemented by a component.
class NewItemNotice {
public:
    /// News the player hasn't looked at yet. The notice appears in the next place, too.
    struct News : WorldPart {
        bool areUnseen = false;
        bool areExplained = false;  // explained in words, which happens only once
    };

    virtual Routine NewMusicCoroutine() = 0;

protected:
    ~NewItemNotice() = default;
};

}  // namespace quib
