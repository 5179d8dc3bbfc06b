#pragma once

#include "core/Engine.h"
#include "engine/events/Multicast.h"
#include "engine/objects/Component.h"

namespace quib {

/// Takes taps on the collider beside it, ahead of any thing or floor behind it.
class AdventureTapTrigger : public Component {
public:
    void TriggerTap() { OnTap(this); }

    Multicast<AdventureTapTrigger*> OnTap;

private:
    BOOST_DESCRIBE_CLASS(AdventureTapTrigger, (Component), (), (), ())
};

}  // namespace quib
