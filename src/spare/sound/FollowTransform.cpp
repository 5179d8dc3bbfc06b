/*
 * Holds pairs of source and target for the whole world and moves each source once per frame. Start
 * doesn't look for duplicates and Stop removes one match, so a pair that was started twice needs
 * two stops.
 */
#include "spare/sound/FollowTransform.h"

#include <algorithm>
#include <glm/gtc/quaternion.hpp>

#include "core/collections/PooledList.h"

namespace quib {

FollowTransform::FollowTransform() {
    World::Current().OnFrame.Subscribe(this, &FollowTransform::MoveAll);
}

void FollowTransform::Start(Object& source, Object& target, glm::vec3 offset) {
    follows.push_back({&source, &target, offset, std::nullopt});
}

void FollowTransform::Stop(const Object& source, const Object& target) {
    const auto found = std::ranges::find_if(
        follows, [&](const Follow& follow) { return follow.source == &source && follow.target == &target; });
    if (found != follows.end()) follows.erase(found);
}

void FollowTransform::MoveAll() {
    // Listeners run after the loop and the cleanup, because one that calls Start or Stop would
    // change the list while it is being walked. Each is checked again, as an earlier one may have
    // destroyed it.
    PooledList<Listener<void>> lost;
    for (const Follow& follow : follows) {
        if (!follow.target) {
            if (follow.onTargetLost) lost.push_back(*follow.onTargetLost);
        } else if (follow.source) {
            follow.source->transform.SetWorldPosition(follow.target->transform.ToWorld(follow.offset));
            follow.source->transform.SetWorldRotation(follow.target->transform.WorldRotation());
        }
    }
    std::erase_if(follows, [](const Follow& follow) { return !follow.target || !follow.source; });
    for (const Listener<void>& listener : lost)
        if (listener.IsAlive()) listener();
}

}  // namespace quib
