/*
 * Keeps the registered devices and hands the best ready one for the current input type to Rumbler.
 * Adding, removing, a new input type and a change of readiness all end in
 * UpdateActiveRumbleDevice, which chooses again from the whole list and leaves Rumbler alone if
 * the result is the same.
 */
#include "input/haptics/RumbleDevices.h"

#include <algorithm>

#include "core/events/Invoke.h"
#include "engine/log/Log.h"
#include "input/haptics/IRumbleDevice.h"
#include "input/haptics/Rumbler.h"

namespace quib {

void RumbleDevices::AddRumbleDevice(IRumbleDevice& device, InputTypeMask inputTypes, int priority) {
    if (!device.IsSupported())
        return LogWarning("InputManager.AddRumbleDevice: Device '{0}' not supported", device.Name());
    // Registering a device again replaces its entry and moves it to the end, but must not
    // subscribe a second time.
    if (!Forget(device)) device.OnIsReadyChanged.Subscribe(this, &RumbleDevices::IsReadyChanged);
    targets.push_back({&device, inputTypes, priority});
    UpdateActiveRumbleDevice();
}

bool RumbleDevices::Forget(const IRumbleDevice& device) {
    return std::erase_if(targets, [&](const RumbleTarget& target) { return target.device == &device; }) > 0;
}

bool RumbleDevices::RemoveRumbleDevice(IRumbleDevice& device) {
    // The entry has to go before the update below, or the same device could be chosen again.
    if (!Forget(device)) return false;
    device.OnIsReadyChanged.Unsubscribe(this, &RumbleDevices::IsReadyChanged);
    UpdateActiveRumbleDevice();
    return true;
}

void RumbleDevices::SetInputType(InputType value) {
    inputType = ToFlag(value);
    UpdateActiveRumbleDevice();
}

IRumbleDevice* RumbleDevices::FindBest(InputTypeMask inputTypes) const {
    const RumbleTarget* best = nullptr;
    // With priorities 1, 5 and 5, all ready and matching, the third wins, because an equal
    // priority replaces the earlier find.
    for (const RumbleTarget& target : targets)
        if (HasAny(target.inputTypes, inputTypes) && target.device && target.device->IsReady() &&
            (!best || target.priority >= best->priority))
            best = &target;
    return best ? best->device.Get() : nullptr;
}

bool RumbleDevices::UpdateActiveRumbleDevice() {
    Rumbler& rumbler = Rumbler::Current();
    IRumbleDevice* device = FindBest(inputType);
    if (device == rumbler.ActiveDevice()) return false;
    // Rumbler switches first, so listeners of the event already find the new device active.
    rumbler.SetActiveDevice(device);
    InvokeWithCatch(OnRumbleActiveOrReadyDeviceChanged, true, device);
    return true;
}

void RumbleDevices::IsReadyChanged(IRumbleDevice* device, bool) {
    // One event per change: the update has already sent its own if it returned true.
    if (!UpdateActiveRumbleDevice()) InvokeWithCatch(OnRumbleActiveOrReadyDeviceChanged, false, device);
}

IRumbleDevice* RumbleDevices::GetActiveOrReadyRumbleDevice() const {
    IRumbleDevice* active = Rumbler::Current().ActiveDevice();
    return active ? active : FindBest(InputTypeMask::All);
}

}  // namespace quib
