#pragma once

#include <map>

#include "input/haptics/AndroidVibration.h"
#include "input/haptics/IRumbleDevice.h"
#include "input/haptics/Vibrator.h"

namespace quib {

/// Plays patterns on the vibration motor of a phone. A new pattern replaces the current one, and patterns
/// can't loop.
class AndroidRumbler : public Tracked, public IRumbleDevice {
public:
    explicit AndroidRumbler(Vibrator& vibrator) : vibrator(&vibrator) {}

    std::string_view Name() const override { return "AndroidRumbler"; }
    /// False for motors without amplitude control, since all patterns would feel the same.
    bool IsSupported() const override;
    bool IsReady() const override { return true; }
    void Play(const RumblePattern& pattern, float strengthFactor, float frequencyFactor, int loop) override;
    void Stop(const RumblePattern&) override { StopAll(); }
    void StopAll() override;
    /// Phones don't report it.
    bool IsPlaying(const RumblePattern&) const override { return false; }

private:
    Vibrator* Motor() const;

    Ref<Vibrator> vibrator;
    std::map<uint64_t, AndroidVibration> vibrations;  // keyed by pattern
};

}  // namespace quib
