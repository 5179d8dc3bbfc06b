#include "presentation/audio/FollowListener.h"

#include "engine/data/Describe.h"
#include "engine/frame/World.h"

namespace quib {

REGISTER_COMPONENT(FollowListener)

static Ref<FollowListener>& Known() {
    struct KnownListener : WorldPart {
        Ref<FollowListener> main;
    };
    return World::Current().Part<KnownListener>().main;
}

FollowListener* FollowListener::Main() {
    return Known().Get();
}

void FollowListener::OnEnabled() {
    if (Known() && Known() != this) return Owner().Destroy();
    Known() = this;
}

void FollowListener::OnFrame() {
    if (target) Owner().transform.SetWorldPosition(target->transform.WorldPosition());
}

}  // namespace quib
