#pragma once

#include "core/Engine.h"

namespace quib {

/// The fade of a sound, from 0 to 1. Runs in unscaled time, so it continues while the game is paused or
/// slowed down.
class SoundFade {
public:
    /// Starts at 0.
    static SoundFade In(double seconds);

    void Start(float to, double seconds);
    float Now() const;
    bool IsOver() const;

    /// Converts a fade to a volume, so that it sounds even.
    static float FadeVolume(float fade);

private:
    float from = 1;
    float to = 1;
    double startTime = 0;
    double duration = 0;
};

}  // namespace quib
