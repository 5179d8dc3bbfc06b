#pragma once

#include <map>

#include "input/haptics/AndroidVibration.h"
#include "input/haptics/IRumbleDevice.h"
#include "input/haptics/Vibrator.h"

namespace quib {

/// Hands patterns to the motor of a phone, which plays each of them once. A new one ends the last.
class AndroidRumbler : public Tracked, public IRumbleDevice {
public:
    explicit AndroidRumbler(Vibrator& vibrator) : vibrator(&vibrator) {}

    std::string_view Name() const override { return "AndroidRumbler"; }
    /// Also false for motors that are only on or off: all would feel the same.
    bool IsSupported() const override;
    bool IsReady() const override { return true; }
    void Play(const RumblePattern& pattern, float strengthFactor, int loop) override;
    void Stop(const RumblePattern&) override { StopAll(); }
    void StopAll() override;
    /// Phones don't tell.
    bool IsPlaying(const RumblePattern&) const override { return false; }

private:
    Ref<Vibrator> vibrator;
    std::map<uint64_t, AndroidVibration> vibrations;  // by the pattern they were made from
};

}  // namespace quib
