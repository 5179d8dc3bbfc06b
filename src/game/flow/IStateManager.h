#pragma once

#include "core/Engine.h"
#include "engine/routines/Routine.h"
#include "game/flow/GameState.h"

namespace quib {

/// Runs a mode of the game. Implemented by a component in the mode's own scene, where the game manager finds
/// it.
class IStateManager {
public:
    virtual GameState AssociatedState() const = 0;
    /// Runs behind the loading screen, once the mode's scene is loaded.
    virtual Routine Load() = 0;
    /// Runs behind the loading screen, before the mode's scenes are unloaded.
    virtual Routine Unload() = 0;

protected:
    ~IStateManager() = default;
};

}  // namespace quib
