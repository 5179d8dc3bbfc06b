/*
 * Adds a clip to an ordinary effect: the base class does its own part first, and the clip is then
 * scheduled in the same context, with a delay of its own.
 */
#include "battle/grid/modules/AnimationEffect.h"

#include "battle/grid/modules/AnimationModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_VALUE(AnimationEffect, Effect)

EffectContext AnimationEffect::CreateContext(const EffectTarget& target) {
    EffectContext context = Effect::CreateContext(target);
    // The direction isn't considered here: the length of the back's clip counts for both, and the
    // front's only if there is no other.
    if (const Ref<SpriteClip>& clip = animation.up ? animation.up : animation.down)
        CreateEvent(animationDelay, float(clip->Length()), context);
    return context;
}

float AnimationEffect::Perform(EffectContext& context) {
    float nextDelay = Effect::Perform(context);
    if (!animation.IsSet() || !AddEvent(animationDelay, nextDelay, context)) return nextDelay;
    // A target that no longer exists is passed over silently; only one of the wrong class is
    // logged.
    Component* target = context.target.component.Get();
    if (auto* module = dynamic_cast<AnimationModule*>(target))
        module->PlayAnimation(animation);
    else if (target)
        LogError("AnimationEffect: Cannot play animation, target is not an AnimationModule (got {0})",
                 target->Class().name);
    return nextDelay;
}

}  // namespace quib
