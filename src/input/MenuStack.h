#pragma once

#include <optional>

#include "core/Engine.h"
#include "engine/references/Identity.h"

namespace quib {

/// The open menus, as far as the player's keys affect them. Implemented by the menu manager, which registers
/// itself when it wakes:
///
///     if (InputManager* input = InputManager::Main()) input->SetMenus(this);
///
/// Requests made here come from the player, and can be refused.
class MenuStack {
public:
    struct Top {
        Identity menu;
        bool isClosable = true;
        bool isLocking = false;  // no menu can open on top of it
        bool isCheats = false;
    };
    /// Null if no menu is open. The game's own displays don't count.
    virtual std::optional<Top> LookAtTop() const = 0;

    virtual void CloseTop() = 0;
    /// Also flashes the button for it on the screen, if there is one.
    virtual void OpenMain() = 0;
    virtual void OpenCheats() = 0;

protected:
    ~MenuStack() = default;
};

}  // namespace quib
