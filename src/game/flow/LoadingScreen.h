#pragma once

#include "core/Engine.h"
#include "engine/routines/Routine.h"
#include "game/catalog/LoadSettings.h"

namespace quib {

/// Covers the game while its scenes change.
class LoadingScreen {
public:
    /// The game's loading screen, or none. A search in the scenes wouldn't find it, because it is switched
    /// off until it is needed.
    static LoadingScreen* Main();

    /// For loads that don't say how they want it.
    virtual const LoadSettings& DefaultSettings() const = 0;

    /// Since the beginning of its fade-in, until that of its fade-out. Not if it can't be seen and only keeps
    /// the player from pressing anything.
    virtual bool IsUp() const = 0;

    /// Ends when nothing else can be seen any more; at once if it is up already.
    virtual Routine FadeIn(LoadSettings settings) = 0;
    virtual Routine FadeOut(LoadSettings settings) = 0;

    /// Closes all menus that lie below it, at once and without asking them.
    virtual void CloseMenus() = 0;

protected:
    ~LoadingScreen() = default;
};

}  // namespace quib
