#pragma once

#include <string_view>

#include "core/Engine.h"
#include "engine/events/Multicast.h"

namespace quib {

class RumblePattern;

/// A device that can rumble. Rumbler knows the active one.
class IRumbleDevice {
public:
    /// Such as "GamepadRumbler". The options use it to find an icon.
    virtual std::string_view Name() const = 0;

    /// If false, the device can never be used.
    virtual bool IsSupported() const = 0;
    /// Whether a pattern would be felt now.
    virtual bool IsReady() const = 0;
    Multicast<IRumbleDevice*, bool> OnIsReadyChanged;

    /// Restarts the pattern if it is already playing. `loop` is the number of repetitions after the first
    /// time; negative repeats it until stopped.
    virtual void Play(const RumblePattern& pattern, float strengthFactor, float frequencyFactor,
                      int loop) = 0;
    virtual void Stop(const RumblePattern& pattern) = 0;
    virtual void StopAll() = 0;
    virtual bool IsPlaying(const RumblePattern& pattern) const = 0;

protected:
    ~IRumbleDevice() = default;
};

}  // namespace quib
