#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/events/Multicast.h"
#include "game/catalog/InputType.h"

namespace quib {

class IRumbleDevice;

/// All devices that can rumble. Activates the one that fits the current input type.
class RumbleDevices : public Tracked {
public:
    /// Adds a device for these input types. The highest priority wins; of equals, the latest.
    void AddRumbleDevice(IRumbleDevice& device, InputTypeMask inputTypes, int priority);
    /// Returns false if it wasn't registered.
    bool RemoveRumbleDevice(IRumbleDevice& device);

    void SetInputType(InputType value);

    /// The active device, or else the best one that is ready for any input type.
    IRumbleDevice* GetActiveOrReadyRumbleDevice() const;

    /// True and the new device if the active one has changed; false and the device if only its readiness has
    /// changed.
    Multicast<bool, IRumbleDevice*> OnRumbleActiveOrReadyDeviceChanged;

private:
    struct RumbleTarget {
        Ref<IRumbleDevice> device;
        InputTypeMask inputTypes;
        int priority;
    };

    bool Forget(const IRumbleDevice& device);
    IRumbleDevice* FindBest(InputTypeMask inputTypes) const;
    bool UpdateActiveRumbleDevice();
    void IsReadyChanged(IRumbleDevice* device, bool isReady);

    std::vector<RumbleTarget> targets;
    InputTypeMask inputType = InputTypeMask::None;
};

}  // namespace quib
