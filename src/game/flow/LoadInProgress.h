#pragma once

namespace quib {

class GameManager;

/// Lives in a routine that changes scenes, and says so to the game. However the routine ends, the game can be
/// seen and can load again afterwards. If it didn't arrive, the game goes back to the title.
class LoadInProgress {
public:
    explicit LoadInProgress(GameManager& game);
    ~LoadInProgress();
    LoadInProgress(const LoadInProgress&) = delete;

    /// The world isn't drawn until it is shown, or the load ends.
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
