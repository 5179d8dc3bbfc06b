#pragma once

#include <vector>

#include "engine/routines/Routine.h"
#include "game/flow/SceneToLoad.h"

namespace engine {
class Scene;
class SceneOperation;
}  // namespace engine

namespace quib {

class GameManager;
struct LoadSettings;

/// Changes scenes behind the loading screen. Part of the game manager.
class SceneLoader {
public:
    explicit SceneLoader(GameManager& game) : game(game) {}

    bool IsLoading() const { return isLoading; }
    void SetIsLoading(bool value);

    /// Counts as unfinished if the scenes couldn't be loaded.
    Routine LoadLevel(std::vector<SceneToLoad> toLoad, LoadSettings loadSettings);

    /// Unloads all scenes except these and the global one.
    void UnloadAllBut(const std::vector<SceneToLoad>& kept);

private:
    void AddKeptScenes(std::vector<SceneToLoad>& toLoad) const;

    GameManager& game;
    bool isLoading = false;
};

}  // namespace quib
