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

/// The part of the game manager that changes scenes behind the loading screen.
class SceneLoader {
public:
    explicit SceneLoader(GameManager& game) : game(game) {}

    bool IsLoading() const { return isLoading; }
    void SetIsLoading(bool value);

    /// Ends unfinished if it did not arrive.
    Routine LoadLevel(std::vector<SceneToLoad> toLoad, LoadSettings loadSettings);

    /// Unloads all scenes but these and the global one.
    void UnloadAllBut(const std::vector<SceneToLoad>& kept);

private:
    void AddKeptScenes(std::vector<SceneToLoad>& toLoad) const;

    GameManager& game;
    bool isLoading = false;
};

}  // namespace quib
