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

/// The part of the game manager that knows in which mode the game is, and takes it into another one.
class ModeSwitcher {
public:
    explicit ModeSwitcher(GameManager& game) : game(game) {}

    GameState CurrentState() const { return state; }
    IStateManager* CurrentManager() const { return manager.Get(); }

    /// The scene in which the manager of the mode lives. None if the state is no mode.
    const SceneReference* SceneOf(GameState mode) const;

    /// Ends unfinished if it did not arrive.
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
