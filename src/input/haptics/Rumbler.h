#pragma once

#include <boost/describe/enum.hpp>

#include "core/Engine.h"
#include "core/data/Flags.h"
#include "engine/frame/World.h"

namespace quib {

class IRumbleDevice;
class RumblePattern;

/// Where the game runs, as far as it can be felt. Patterns may be made for some of them only.
enum class RumblePlatform { None = 0, Desktop = 1, iOS = 32, Android = 64, Switch = 1024, All = -1 };
BOOST_DESCRIBE_ENUM(RumblePlatform, None, Desktop, iOS, Android, Switch, All)
constexpr void IsSetOfFlags(RumblePlatform) {}

/// Lets the player feel what happens, with whatever is in hand:
///
///     Rumbler::Play(hitPattern.Get());
///
/// Without such a device nothing happens. The input manager chooses the device.
class Rumbler : public WorldPart {
public:
    static Rumbler& Current() { return World::Current().Part<Rumbler>(); }

    /// None plays nothing. `loop` says how often it comes again after the first time; below 0 until it is
    /// stopped.
    static void Play(const RumblePattern* pattern, float strengthFactor = 1, int loop = 0);
    static void Stop(const RumblePattern* pattern);
    static void StopAll();
    static bool IsPlaying(const RumblePattern* pattern);

    IRumbleDevice* ActiveDevice() const { return device.Get(); }
    /// The old one falls silent.
    void SetActiveDevice(IRumbleDevice* value);
    Multicast<IRumbleDevice*, IRumbleDevice*> OnActiveDeviceChanged;  // from, to

    /// There is a device, and it can be felt now.
    bool IsReady() const { return isReady; }
    Multicast<bool> OnIsReadyChanged;

    RumblePlatform CurrentPlatform() const { return platform; }
    void SetCurrentPlatform(RumblePlatform value) { platform = value; }
    bool IsOnPhone() const { return HasAny(platform, RumblePlatform::iOS | RumblePlatform::Android); }

    float strength = 1;  // as the player has set it

private:
    void DeviceIsReadyChanged(IRumbleDevice* changed, bool value);
    void SetIsReady(bool value);

    static RumblePlatform FindPlatform();

    RumblePlatform platform = FindPlatform();
    Ref<IRumbleDevice> device;
    bool isReady = false;
};

}  // namespace quib
