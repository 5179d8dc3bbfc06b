#pragma once

#include "presentation/audio/SoundDef.h"
#include "presentation/effects/AnimationEvents.h"

namespace quib {

/// AnimationEvents for somebody on a grid, whose steps sound as its floor does, if that says how, and raise
/// its dust.
class Footsteps : public AnimationEvents {
public:
    void TriggerSound(SoundDef* sound) override;

    Ref<SoundDef> steps;  // as the clips call them

private:
    BOOST_DESCRIBE_CLASS(Footsteps, (AnimationEvents), (steps), (), ())
};

}  // namespace quib
