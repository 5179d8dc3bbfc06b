#pragma once

#include "core/Engine.h"
#include "engine/frame/World.h"

namespace quib {

/// Writes the saved game and the settings when they have changed: every few seconds, and at once after a win.
/// When the game loses focus or quits, writes before returning, since phones may end it without warning.
class AutoSave : public WorldPart {
public:
    AutoSave();

    /// In real time, even while the game is paused.
    void SetMinInterval(float seconds) { minInterval = seconds; }

    /// Returns whether there was something to write.
    bool WriteIfNeeded();

private:
    void Update();
    void FocusChanged(bool hasFocus);
    void WriteAtOnce();

    float minInterval = 10;
    double lastTime = 0;
};

}  // namespace quib
