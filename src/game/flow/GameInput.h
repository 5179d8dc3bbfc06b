#pragma once

#include "game/catalog/InputType.h"

namespace quib {

/// Hears of the menu button before the menus do: a battle, the adventure, the start of the game.
class IInputSubManager {
public:
    /// True if nothing else is to happen.
    virtual bool PerformMenuAction() = 0;

protected:
    ~IInputSubManager() = default;
};

/// What the flow of the game asks of the input manager.
class GameInput {
public:
    /// None if none is set. Whatever sets one takes it back when it is disabled, if it is still there.
    virtual IInputSubManager* SubManager() const = 0;
    virtual void SetSubManager(IInputSubManager* value) = 0;

    /// With which controls the tutorial can be played here.
    virtual InputTypeMask GetAvailableTutorials() const = 0;

protected:
    ~GameInput() = default;
};

}  // namespace quib
