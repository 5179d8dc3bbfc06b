#pragma once

#include "core/Engine.h"
#include "engine/routines/Routine.h"
#include "game/flow/GameState.h"

namespace quib {

/// Runs a mode of the game. It is a component of the mode's own scene, where the game manager finds it.
class IStateManager {
public:
    virtual GameState AssociatedState() const = 0;
    /// Behind the loading screen, as soon as the mode's scene is there.
    virtual Routine Load() = 0;
    /// Behind the loading screen, before any of the mode's scenes go.
    virtual Routine Unload() = 0;

protected:
    ~IStateManager() = default;
};

}  // namespace quib
