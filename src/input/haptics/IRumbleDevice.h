#pragma once

#include <string_view>

#include "core/Engine.h"
#include "engine/events/Multicast.h"

namespace quib {

class RumblePattern;

/// Something in the player's hands that can shake. Rumbler says which one does.
class IRumbleDevice {
public:
    /// "GamepadRumbler": by it the options find its picture.
    virtual std::string_view Name() const = 0;

    /// If not, it never will be, and is no use.
    virtual bool IsSupported() const = 0;
    /// It can be felt now.
    virtual bool IsReady() const = 0;
    Multicast<IRumbleDevice*, bool> OnIsReadyChanged;

    /// Starts again from the beginning if it is under way already. `loop` says how often it comes again after
    /// the first time; below 0 until it is stopped.
    virtual void Play(const RumblePattern& pattern, float strengthFactor, int loop) = 0;
    virtual void Stop(const RumblePattern& pattern) = 0;
    virtual void StopAll() = 0;
    virtual bool IsPlaying(const RumblePattern& pattern) const = 0;

protected:
    ~IRumbleDevice() = default;
};

}  // namespace quib
