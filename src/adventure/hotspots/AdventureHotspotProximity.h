#pragma once

#include "adventure/hotspots/AdventureHotspot.h"
#include "engine/physics/OverlapHandler.h"

namespace quib {

/// The trigger area in which a character can use a hotspot, or uses it just by walking in. Attach it beside a
/// collider, on the hotspot or below it.
class AdventureHotspotProximity : public Component, public OverlapHandler {
public:
    void OnOverlapBegun(Collider& other) override;
    void OnOverlapEnded(Collider& other) override;

protected:
    void OnEnabled() override;

private:
    Ref<AdventureHotspot> hotspot;

    BOOST_DESCRIBE_CLASS(AdventureHotspotProximity, (Component), (), (), ())
};

}  // namespace quib
