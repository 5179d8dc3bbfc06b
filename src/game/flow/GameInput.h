#pragma once

#include "game/catalog/InputType.h"

namespace quib {

/// Receives the menu button before the menus do. Implemented by the battle, the house, and the start of the
/// game.
class IInputSubManager {
public:
    /// Returns true if the press has been handled.
    virtual bool PerformMenuAction() = 0;

protected:
    ~IInputSubManager() = default;
};

/// The input manager, as seen by the code that switches modes and scenes.
class GameInput {
public:
    /// May be null. A component that sets one removes it when disabled, unless it was replaced meanwhile.
    virtual IInputSubManager* SubManager() const = 0;
    virtual void SetSubManager(IInputSubManager* value) = 0;

    /// The input types for which the tutorial can be played on this device.
    virtual InputTypeMask GetAvailableTutorials() const = 0;

protected:
    ~GameInput() = default;
};

}  // namespace quib
