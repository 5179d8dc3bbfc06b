#pragma once

#include "core/Engine.h"

namespace quib {

/// How far a sound is faded in: 1 is all of it. It moves by the player's time, so even while the game is
/// paused or slowed.
class SoundFade {
public:
    /// Begins with silence.
    static SoundFade In(double seconds);

    void Start(float to, double seconds);
    float Now() const;
    bool IsOver() const;

    /// The volume at which a fade is heard to move evenly.
    static float FadeVolume(float fade);

private:
    float from = 1;
    float to = 1;
    double startTime = 0;
    double duration = 0;
};

}  // namespace quib
