#pragma once

#include "core/Engine.h"
#include "engine/routines/Routine.h"

namespace quib {

class PlayerElement;

/// Shows the heroes' defeat, up to the next try: it loads the level again itself. A component beside the
/// Battleground; without one the level just begins again.
class DefeatSequence {
public:
    virtual Routine Play(Ref<PlayerElement> hero) = 0;

protected:
    ~DefeatSequence() = default;
};

}  // namespace quib
