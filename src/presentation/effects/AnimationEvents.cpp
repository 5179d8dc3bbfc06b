#include "presentation/effects/AnimationEvents.h"

#include "engine/animation/ClipCall.h"
#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "presentation/effects/SpecialEffect.h"

namespace quib {

REGISTER_COMPONENT(AnimationEvents)
REGISTER_CLIP_CALL(AnimationEvents, TriggerEffect)
REGISTER_CLIP_CALL(AnimationEvents, DestroyParentObject)

void AnimationEvents::TriggerEffect(SpecialEffect* effect) {
    if (effect) effect->Trigger(EffectTarget::From(*this));
}

void AnimationEvents::DestroyParentObject() {
    if (Object* parent = Owner().Parent()) parent->Destroy();
}

}  // namespace quib
