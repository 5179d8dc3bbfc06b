#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/physics/OverlapHandler.h"

namespace quib {

class SoundDef;

/// A board of the floor that creaks under the next step of whoever comes onto it. Needs a trigger beside it.
class AdventureCreakTrigger : public Component, public OverlapHandler {
public:
    void OnOverlapBegun(Collider& other) override;

protected:
    void OnFirstFrame() override;

private:
    Ref<SoundDef> creaks;
    float timeout = 1;  // seconds; then it has forgotten

    BOOST_DESCRIBE_CLASS(AdventureCreakTrigger, (Component), (), (), (creaks, timeout))
};

}  // namespace quib
