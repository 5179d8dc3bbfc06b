#pragma once

#include "core/Engine.h"
#include "engine/frame/World.h"

namespace quib {

/// Writes the saved game and the settings when they have changed: every few seconds, at once when the player
/// has won something, and before anything else when the game loses the focus or quits, as a phone may end it
/// without warning.
class AutoSave : public WorldPart {
public:
    AutoSave();

    /// Seconds, also of a paused game.
    void SetMinInterval(float seconds) { minInterval = seconds; }

    /// Says whether there was something to write.
    bool WriteIfNeeded();

private:
    void Update();
    void FocusChanged(bool hasFocus);
    void WriteAtOnce();

    float minInterval = 10;
    double lastTime = 0;
};

}  // namespace quib
