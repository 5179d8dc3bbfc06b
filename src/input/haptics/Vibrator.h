#pragma once

#include <cstdint>
#include <vector>

#include "core/Engine.h"
#include "engine/references/Tracked.h"

namespace quib {

/// The motor of a phone. A build for phones implements it with what the system offers, and sets it before the
/// game starts. Elsewhere there is none.
class Vibrator : public Tracked {
public:
    static Vibrator* Main();
    static void SetCurrent(Vibrator* value);

    virtual bool HasVibrator() const = 0;
    virtual bool HasAmplitudeControl() const = 0;

    /// Each amplitude, from 0 to 255, for as many milliseconds as `timings` says. Takes the place of whatever
    /// was under way.
    virtual void Vibrate(const std::vector<int64_t>& timings, const std::vector<int>& amplitudes) = 0;
    virtual void Cancel() = 0;
};

}  // namespace quib
