#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/events/Multicast.h"
#include "game/catalog/InputType.h"

namespace quib {

class IRumbleDevice;

/// Knows everything that can rumble, and uses what the player has in hand.
class RumbleDevices : public Tracked {
public:
    /// It serves for these kinds of input. Among several the highest priority wins, then the latest.
    void Add(IRumbleDevice& device, InputTypeMask inputTypes, int priority);
    /// False if it wasn't there.
    bool Remove(IRumbleDevice& device);

    void SetInputType(InputType value);

    /// The active one. If there is none, the one that would be if the player took up its controls.
    IRumbleDevice* ActiveOrReady() const;

    /// Whether another one is active now, and which; or which one is ready now, or isn't any more.
    Multicast<bool, IRumbleDevice*> OnActiveOrReadyChanged;

private:
    struct RumbleTarget {
        Ref<IRumbleDevice> device;
        InputTypeMask inputTypes;
        int priority;
    };

    bool Forget(const IRumbleDevice& device);
    IRumbleDevice* FindBest(InputTypeMask inputTypes) const;
    bool UpdateActive();
    void IsReadyChanged(IRumbleDevice* device, bool isReady);

    std::vector<RumbleTarget> targets;
    InputTypeMask inputType = InputTypeMask::None;
};

}  // namespace quib
