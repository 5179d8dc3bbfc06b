/*
 * Converts rumble patterns for the phone's vibrator and plays them at the current strength. Each
 * pattern is converted on its first play and kept under its id, so later changes to the pattern
 * have no effect here.
 */
#include "input/haptics/AndroidRumbler.h"

#include "engine/log/Log.h"
#include "input/haptics/RumblePattern.h"

namespace quib {

bool AndroidRumbler::IsSupported() const {
    if (!vibrator) return false;
    if (!vibrator->HasVibrator()) {
        LogWarning("AndroidRumbler: Device has no vibrator (Vibrator.hasVibrator == false)");
        return false;
    }
    if (!vibrator->HasAmplitudeControl()) {
        LogWarning("AndroidRumbler: Device has no amplitude control (Vibrator.hasAmplitudeControl == false)");
        return false;
    }
    return true;
}

/// Null in a rehearsal, which nobody should feel.
Vibrator* AndroidRumbler::Motor() const {
    return World::Current().IsRehearsal() ? nullptr : vibrator.Get();
}

void AndroidRumbler::Play(const RumblePattern& pattern, float strengthFactor, float, int) {
    const float factor = Rumbler::Current().strength * strengthFactor;
    Vibrator* motor = Motor();
    // At zero strength nothing is sent, so a vibration that is already running continues.
    if (factor <= 0 || !motor) return;
    const uint64_t key = pattern.Id().Key();
    auto known = vibrations.find(key);
    if (known == vibrations.end()) known = vibrations.emplace(key, AndroidVibration::From(pattern)).first;
    // The stored amplitudes stay unscaled, so a new strength setting applies from the next play.
    motor->Vibrate(known->second.timings, known->second.AdjustedAmplitudes(factor));
}

void AndroidRumbler::StopAll() {
    if (Vibrator* motor = Motor()) motor->Cancel();
}

}  // namespace quib
