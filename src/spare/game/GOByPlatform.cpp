/*
 * Picks one object by platform whenever the component is enabled, and switches the referenced
 * objects on or off to match. If the platform has no branch or its reference is unset, all of them
 * are switched off.
 */
#include "spare/game/GOByPlatform.h"

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "game/flow/shell/RunningPlatform.h"

namespace quib {

REGISTER_COMPONENT(GOByPlatform)

Object* GOByPlatform::Choose() const {
    const GamePlatform platform = RunningPlatform::Current().Get();
    if (HasAny(platform, GamePlatform::GroupMobile)) return mobile.Get();
    if (HasAny(platform, GamePlatform::Standalone | GamePlatform::Steam)) return pc.Get();
    if (platform == GamePlatform::Switch) return nswitch.Get();
    if (platform == GamePlatform::Xbox) return xbox.Get();
    return nullptr;
}

void GOByPlatform::OnEnabled() {
    const Object* chosen = Choose();
    // Compares objects, not slots, so an object set for both pc and xbox is active on either.
    for (const Ref<Object>& object : {pc, mobile, xbox, nswitch})
        if (object) object->SetActive(object == chosen);
}

}  // namespace quib
