#pragma once

#include "core/Engine.h"
#include "engine/references/Ref.h"
#include "engine/routines/Routine.h"
#include "game/flow/GameState.h"

namespace quib {

class GameManager;
class IStateManager;
class SceneReference;
struct LoadSettings;

/// Keeps track of the game's mode and switches between modes. Part of the game manager.
class ModeSwitcher {
public:
    explicit ModeSwitcher(GameManager& game) : game(game) {}

    GameState CurrentState() const { return state; }
    IStateManager* CurrentManager() const { return manager.Get(); }

    /// The scene that contains the mode's manager. Null if the state isn't a mode.
    const SceneReference* SceneOf(GameState mode) const;

    /// Counts as unfinished if the new mode couldn't be entered.
    Routine Change(GameState to, LoadSettings loadSettings, bool fadeOutLoadingScreen);

private:
    void SetCurrentManager(IStateManager* value);
    void SetCurrentState(GameState value);
    Routine Enter(GameState mode);

    GameManager& game;
    GameState state = GameState::Unknown;
    Ref<IStateManager> manager;
};

}  // namespace quib
