/*
 * Turns events of animation clips into footsteps: StepSound and the sound chosen as `steps` go to
 * the parent character, other sounds to the base class.
 */
#include "adventure/walking/AdventureAnimationEvents.h"

#include "engine/animation/ClipCall.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(AdventureAnimationEvents)
REGISTER_CLIP_CALL(AdventureAnimationEvents, StepSound)

void AdventureAnimationEvents::OnEnabled() {
    character = Owner().GetInParents<AdventureCharacter>();
}

void AdventureAnimationEvents::StepSound() {
    if (Check(bool(character),
              "AdventureAnimationEvents: Cannot trigger step sound, no parent "
              "AdventureCharacter script found"))
        character->TriggerStepSound();
}

void AdventureAnimationEvents::TriggerSound(SoundDef* sound) {
    // Null is checked first, as a null sound would otherwise equal an unset `steps` and count as a
    // step.
    if (sound && steps == sound)
        StepSound();
    else
        AnimationEvents::TriggerSound(sound);
}

}  // namespace quib
