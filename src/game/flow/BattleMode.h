#pragma once

#include "game/flow/IStateManager.h"

namespace quib {

class BattleLevel;
struct LoadSettings;

/// The battle mode, as the rest of the game sees it.
class BattleMode : public IStateManager {
public:
    GameState AssociatedState() const final { return GameState::Battle; }

    /// Loads the level with GameManager::LoadLevelCoroutine and starts it. Null settings use the defaults.
    /// Returns null if refused.
    virtual RoutineHandle LoadLevel(BattleLevel& level, const LoadSettings* settings, bool stopMusic) = 0;

    /// Whether the current level lets the player return to the ship before the end of the tutorial.
    virtual bool CanReturnToSpaceship() const = 0;
};

}  // namespace quib
