#pragma once

#include "presentation/audio/SoundDef.h"
#include "presentation/effects/AnimationEvents.h"

namespace quib {

/// AnimationEvents for a figure on a grid. Its steps use the floor's sound, if it has one, and raise dust.
class Footsteps : public AnimationEvents {
public:
    void TriggerSound(SoundDef* sound) override;

    Ref<SoundDef> steps;  // the footstep sound in the clips

private:
    BOOST_DESCRIBE_CLASS(Footsteps, (AnimationEvents), (steps), (), ())
};

}  // namespace quib
