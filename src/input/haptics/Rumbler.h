#pragma once

#include <boost/describe/enum.hpp>

#include "core/Engine.h"
#include "core/data/Flags.h"
#include "engine/frame/World.h"

namespace quib {

class IRumbleDevice;
class RumblePattern;

/// Platforms, as far as rumble is concerned. Patterns can be limited to some of them.
enum class RumblePlatform { None = 0, Desktop = 1, iOS = 32, Android = 64, Switch = 1024, All = -1 };
BOOST_DESCRIBE_ENUM(RumblePlatform, None, Desktop, iOS, Android, Switch, All)
constexpr void IsSetOfFlags(RumblePlatform) {}

/// Plays rumble patterns on the player's current device:
///
///     Rumbler::Play(hitPattern.Get());
///
/// Does nothing if there is no such device. The input manager chooses the device.
class Rumbler : public WorldPart {
public:
    static Rumbler& Current() { return World::Current().Part<Rumbler>(); }

    /// Ignores null. `loop` is the number of repetitions after the first time; negative repeats it until
    /// stopped. `frequencyFactor` is for devices with adjustable frequencies.
    static void Play(const RumblePattern* pattern, float strengthFactor = 1, float frequencyFactor = 1,
                     int loop = 0);
    static void Stop(const RumblePattern* pattern);
    static void StopAll();
    static bool IsPlaying(const RumblePattern* pattern);

    IRumbleDevice* ActiveDevice() const { return device.Get(); }
    /// Stops everything on the previous device.
    void SetActiveDevice(IRumbleDevice* value);
    Multicast<IRumbleDevice*, IRumbleDevice*> OnActiveDeviceChanged;  // from, to

    /// Whether there is a device and it can be felt now.
    bool IsReady() const { return isReady; }
    Multicast<bool> OnIsReadyChanged;

    RumblePlatform CurrentPlatform() const { return platform; }
    void SetCurrentPlatform(RumblePlatform value) { platform = value; }
    bool IsOnPhone() const { return HasAny(platform, RumblePlatform::iOS | RumblePlatform::Android); }

    float strength = 1;  // the player's setting

private:
    void DeviceIsReadyChanged(IRumbleDevice* changed, bool value);
    void SetIsReady(bool value);

    static RumblePlatform FindPlatform();

    RumblePlatform platform = FindPlatform();
    Ref<IRumbleDevice> device;
    bool isReady = false;
};

}  // namespace quib
