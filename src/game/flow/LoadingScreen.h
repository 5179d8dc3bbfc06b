#pragma once

#include "core/Engine.h"
#include "engine/routines/Routine.h"
#include "game/catalog/LoadSettings.h"

namespace quib {

/// Covers the game while its scenes change.
class LoadingScreen {
public:
    /// Null if the game has none. A search in the scenes wouldn't find it, because it is inactive while not
    /// in use.
    static LoadingScreen* Main();

    /// For loads without settings of their own.
    virtual const LoadSettings& DefaultSettings() const = 0;

    /// Whether it is visible, from the start of its fade-in to the start of its fade-out. False if it is
    /// transparent and only blocks input.
    virtual bool IsUp() const = 0;

    /// Returns once the screen is opaque; at once if it already was.
    virtual Routine FadeIn(LoadSettings settings) = 0;
    virtual Routine FadeOut(LoadSettings settings) = 0;

    /// Closes all menus below it at once, without asking them.
    virtual void CloseMenus() = 0;

protected:
    ~LoadingScreen() = default;
};

}  // namespace quib
