#pragma once

#include "game/flow/IStateManager.h"

namespace quib {

class BattleLevel;
struct LoadSettings;

/// The battle, as the rest of the game asks for it.
class BattleMode : public IStateManager {
public:
    GameState AssociatedState() const final { return GameState::Battle; }

    /// Loads the level with GameManager::LoadLevelCoroutine and starts it. Without settings the usual ones
    /// count. None if it is refused.
    virtual RoutineHandle LoadLevel(BattleLevel& level, const LoadSettings* settings, bool stopMusic) = 0;

    /// Whether the level that is played lets the player go back to the ship before the tutorial is over.
    virtual bool CanReturnToSpaceship() const = 0;
};

}  // namespace quib
