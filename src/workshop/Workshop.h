#pragma once

#include "core/Engine.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"

namespace quib {

/// Adds the developer tools to the game: the cheat menu, the stats, and errors on the screen. Loaded with the
/// global scene. Programs that aren't linked with this layer have none of them.
class Workshop : public WorldPart {
public:
    Workshop();

    /// Opens the cheat menu as soon as the title or the game is there.
    void OpenWhenPossible() { isWanted = true; }
    /// Shows errors on the screen.
    void ShowErrors() { showsErrors = true; }

private:
    void Update();
    void CreateTools();

    Ref<Object> tools;
    bool isWanted = false;
    bool showsErrors = false;
};

}  // namespace quib
