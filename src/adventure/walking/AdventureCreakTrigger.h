#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/physics/OverlapHandler.h"

namespace quib {

class SoundDef;

/// A floorboard that creaks under the next step of whoever walks onto it. Attach it beside a trigger.
class AdventureCreakTrigger : public Component, public OverlapHandler {
public:
    void OnOverlapBegun(Collider& other) override;

protected:
    void OnFirstFrame() override;

private:
    Ref<SoundDef> creaks;
    float timeout = 1;  // seconds until the creak is dropped

    BOOST_DESCRIBE_CLASS(AdventureCreakTrigger, (Component), (), (), (creaks, timeout))
};

}  // namespace quib
