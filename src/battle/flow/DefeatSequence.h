#pragma once

#include "core/Engine.h"
#include "engine/routines/Routine.h"

namespace quib {

class PlayerElement;

/// Shows the heroes' defeat, then loads the level again. A component on the Battleground's object; without
/// one the level just starts again.
class DefeatSequence {
public:
    virtual Routine Play(Ref<PlayerElement> hero) = 0;

protected:
    ~DefeatSequence() = default;
};

}  // namespace quib
