#pragma once

namespace quib {

class GameManager;

/// Marks a load for the length of a scope, in the routine that changes the scenes. However that routine ends,
/// the world is visible again and new loads are possible. Without a call to Arrive, the game returns to the
/// title.
class LoadInProgress {
public:
    explicit LoadInProgress(GameManager& game);
    ~LoadInProgress();
    LoadInProgress(const LoadInProgress&) = delete;

    /// Stops drawing the world until ShowWorld, or the end of the load.
    void HideWorld();
    void ShowWorld();
    void Arrive() { hasArrived = true; }

private:
    GameManager& game;
    int cullingMask = 0;
    bool isWorldHidden = false;
    bool hasArrived = false;
};

}  // namespace quib
