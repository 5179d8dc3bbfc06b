#pragma once

#include <cstdint>
#include <vector>

#include "core/Engine.h"
#include "engine/references/Tracked.h"

namespace quib {

/// The vibration motor of a phone. Phone builds implement it with the system's functions and set it before
/// the game starts. Null on other platforms.
class Vibrator : public Tracked {
public:
    static Vibrator* Main();
    static void SetCurrent(Vibrator* value);

    virtual bool HasVibrator() const = 0;
    virtual bool HasAmplitudeControl() const = 0;

    /// Plays each amplitude, from 0 to 255, for the matching number of milliseconds in `timings`. Replaces
    /// the current vibration.
    virtual void Vibrate(const std::vector<int64_t>& timings, const std::vector<int>& amplitudes) = 0;
    virtual void Cancel() = 0;
};

}  // namespace quib
