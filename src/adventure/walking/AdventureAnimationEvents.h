#pragma once

#include "adventure/walking/AdventureCharacter.h"
#include "presentation/audio/SoundDef.h"
#include "presentation/effects/AnimationEvents.h"

namespace quib {

/// Stands on the object that plays the clips of an AdventureCharacter, and lets them be heard:
///
///     "events": [{"frame": 4, "call": "StepSound"}]
class AdventureAnimationEvents : public AnimationEvents {
public:
    void StepSound();
    /// Clips of characters who also fight name the sound of a step. In the house the floor knows better.
    void TriggerSound(SoundDef* sound) override;

    Ref<SoundDef> steps;  // the step sound that such clips name

protected:
    void OnEnabled() override;

private:
    Ref<AdventureCharacter> character;

    BOOST_DESCRIBE_CLASS(AdventureAnimationEvents, (AnimationEvents), (steps), (), ())
};

}  // namespace quib
