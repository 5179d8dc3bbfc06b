#pragma once

#include "core/Engine.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"

namespace quib {

/// Brings the tools for developers into the game: the cheat menu, the stats, and errors on the screen. They
/// come with the global scene. A program that isn't linked with this layer has none of them.
class Workshop : public WorldPart {
public:
    Workshop();

    /// Opens the cheat menu as soon as there is something to cheat in.
    void OpenWhenPossible() { isWanted = true; }
    /// Errors fill the screen.
    void ShowErrors() { showsErrors = true; }

private:
    void Update();
    void BringTools();

    Ref<Object> tools;
    bool isWanted = false;
    bool showsErrors = false;
};

}  // namespace quib
