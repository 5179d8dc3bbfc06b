/*
 * Forwards the end of a clip, which arrives as a call by name, to the receiver on the target
 * object.
 */
#include "spare/effects/AnimatorEndAnimationProxy.h"

#include "engine/animation/ClipCall.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"

namespace quib {

REGISTER_COMPONENT(AnimatorEndAnimationProxy)
REGISTER_CLIP_CALL(AnimatorEndAnimationProxy, AnimationEnded)

void AnimatorEndAnimationProxy::AnimationEnded(const std::string& name) {
    // A missing target and a target without a receiver both end in the warning below.
    if (auto* proxy = target ? target->Get<IEndAnimationProxy>() : nullptr)
        return proxy->AnimationEnded(name);
    LogWarning("No IEndAnimationProxy configured on target {0}. Animation ended with name {1}.",
               target ? target->Name() : "none", name);
}

}  // namespace quib
