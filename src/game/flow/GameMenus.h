#pragma once

namespace quib {

/// What the flow of the game asks of the menus.
class GameMenus {
public:
    /// At once, also those that the player can't close. Only the loading screen stays.
    virtual void CloseAllButLoading() = 0;

    virtual void OpenLevelSelection() = 0;
    /// Asks the player for the controls with which the tutorial is to be played.
    virtual void OpenInputTypeSelection() = 0;

protected:
    ~GameMenus() = default;
};

}  // namespace quib
