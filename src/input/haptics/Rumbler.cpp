/*
 * Passes static calls on to the active device of the current World and does nothing without one.
 * SetActiveDevice moves the subscription from the old device to the new one, so that isReady
 * follows the active device alone. Both events are sent only on a real change.
 */
#include "input/haptics/Rumbler.h"

#include "core/events/Invoke.h"
#include "engine/log/Log.h"
#include "input/haptics/IRumbleDevice.h"
#include "input/haptics/RumblePattern.h"

namespace quib {

// Decided at compile time; SetCurrentPlatform can replace the result later.
RumblePlatform Rumbler::FindPlatform() {
#if defined(__ANDROID__)
    return RumblePlatform::Android;
#elif defined(__ENVIRONMENT_IPHONE_OS_VERSION_MIN_REQUIRED__)
    return RumblePlatform::iOS;
#else
    return RumblePlatform::Desktop;
#endif
}

void Rumbler::Play(const RumblePattern* pattern, float strengthFactor, float frequencyFactor, int loop) {
    const Rumbler& rumbler = Current();
    // A pattern that isn't meant for this platform is skipped silently.
    if (pattern && rumbler.device && HasAny(pattern->platform, rumbler.platform))
        rumbler.device->Play(*pattern, strengthFactor, frequencyFactor, loop);
}

void Rumbler::Stop(const RumblePattern* pattern) {
    if (IRumbleDevice* device = Current().ActiveDevice(); device && pattern) device->Stop(*pattern);
}

void Rumbler::StopAll() {
    if (IRumbleDevice* device = Current().ActiveDevice()) device->StopAll();
}

bool Rumbler::IsPlaying(const RumblePattern* pattern) {
    const IRumbleDevice* device = Current().ActiveDevice();
    return device && pattern && device->IsPlaying(*pattern);
}

void Rumbler::SetActiveDevice(IRumbleDevice* value) {
    IRumbleDevice* before = device.Get();
    if (before == value) return;
    // Null passes the check, since it means that no device is active. A refused device leaves the
    // previous one active.
    if (!Check(!value || value->IsSupported(), "Rumbler: Cannot activate device '{0}', device not supported",
               value ? value->Name() : ""))
        return;
    if (before) {
        // Unsubscribed before it is stopped, so that nothing the old device reports from here on
        // changes our readiness.
        before->OnIsReadyChanged.Unsubscribe(this, &Rumbler::DeviceIsReadyChanged);
        before->StopAll();
    }
    LogInfo("Rumbler: Setting active device to '{0}'", value ? value->Name() : "none");
    device = value;
    if (value) value->OnIsReadyChanged.Subscribe(this, &Rumbler::DeviceIsReadyChanged);
    // Sent before the readiness is updated, so listeners that call IsReady still get the value
    // from before the switch.
    InvokeWithCatch(OnActiveDeviceChanged, before, value);
    // Reads the member instead of the parameter, because a listener may have activated yet another
    // device during the event.
    SetIsReady(device && device->IsReady());
}

void Rumbler::DeviceIsReadyChanged(IRumbleDevice*, bool value) {
    SetIsReady(value);
}

void Rumbler::SetIsReady(bool value) {
    if (isReady == value) return;
    isReady = value;
    InvokeWithCatch(OnIsReadyChanged, value);
}

}  // namespace quib
