#pragma once

#include "core/Engine.h"
#include "engine/routines/Routine.h"

namespace quib {

class AdventureHotspot;

/// Something that happens when a hotspot is used. Components beside the hotspot implement it, and it awaits
/// one after the other.
class IHotspotReaction {
public:
    virtual engine::Routine React(engine::Ref<AdventureHotspot> hotspot) = 0;

protected:
    ~IHotspotReaction() = default;
};

}  // namespace quib
