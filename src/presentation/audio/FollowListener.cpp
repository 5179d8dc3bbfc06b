/*
 * Keeps its object at the target's world position each frame; there is one main instance, so a
 * second one destroys its own object when it is enabled.
 */
#include "presentation/audio/FollowListener.h"

#include "core/objects/InstanceOf.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(FollowListener)

FollowListener* FollowListener::Main() {
    return InstanceOf<FollowListener>().Get();
}

void FollowListener::OnEnabled() {
    Ref<FollowListener>& main = InstanceOf<FollowListener>();
    if (main && main != this) return Owner().Destroy();
    main = this;
}

void FollowListener::OnFrame() {
    if (target) Owner().transform.SetWorldPosition(target->transform.WorldPosition());
}

}  // namespace quib
