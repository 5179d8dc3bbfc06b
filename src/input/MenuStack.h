#pragma once

#include <optional>

#include "core/Engine.h"
#include "engine/references/Identity.h"

namespace quib {

/// The open menus, as far as the player's keys act on them. The manager of the menus implements it, and gives
/// itself to the input manager when it wakes:
///
///     if (InputManager* input = InputManager::Main()) input->SetMenus(this);
///
/// Everything it is told to do here is the player's wish, and may be refused.
class MenuStack {
public:
    struct Top {
        Identity menu;
        bool isClosable = true;
        bool isLocking = false;  // nothing opens on top of it
        bool isCheats = false;
    };
    /// None if no menu is open. Displays of the game itself don't count.
    virtual std::optional<Top> LookAtTop() const = 0;

    virtual void CloseTop() = 0;
    /// Its button on the screen, if there is one, shows that it was pressed.
    virtual void OpenMain() = 0;
    virtual void OpenCheats() = 0;

protected:
    ~MenuStack() = default;
};

}  // namespace quib
