#pragma once

#include "adventure/walking/AdventureCharacter.h"
#include "presentation/audio/SoundDef.h"
#include "presentation/effects/AnimationEvents.h"

namespace quib {

/// Receives the events of an AdventureCharacter's clips. Attach it to the object that plays them.
///
///     "events": [{"frame": 4, "call": "StepSound"}]
class AdventureAnimationEvents : public AnimationEvents {
public:
    void StepSound();
    /// The clips of characters who also fight name a fixed step sound. Replaces it with the sound of the
    /// current floor.
    void TriggerSound(SoundDef* sound) override;

    Ref<SoundDef> steps;  // the step sound those clips name

protected:
    void OnEnabled() override;

private:
    Ref<AdventureCharacter> character;

    BOOST_DESCRIBE_CLASS(AdventureAnimationEvents, (AnimationEvents), (steps), (), ())
};

}  // namespace quib
