/*
 * Small helpers for transforms and for telling components that their object is about to go.
 */
#include "core/objects/ObjectExtensions.h"

#include <glm/gtc/quaternion.hpp>

namespace quib {

void Reset(Transform& transform, bool position, bool rotation, bool scale) {
    if (position) transform.SetLocalPosition(glm::vec3(0));
    // The quaternion takes w first, so this is no rotation.
    if (rotation) transform.SetLocalRotation(glm::quat(1, 0, 0, 0));
    if (scale) transform.SetLocalScale(glm::vec3(1));
}

glm::vec3 ToLocalPoint(const Transform& target, const Transform& source, glm::vec3 localPoint) {
    // Goes through world coordinates, so the two need not be related.
    return target.ToLocal(source.ToWorld(localPoint));
}

void AnnounceEnd(Object& object) {
    for (DestroyWarning* listener : object.AllInChildren<DestroyWarning>(Include::All))
        listener->OnBeforeDestroy();
}

void DestroyWithWarning(Object& object) {
    // Must come first, while the listeners still exist.
    AnnounceEnd(object);
    object.Destroy();
}

}  // namespace quib
