/*
 * Puts an object, or its children, at the marker's own place in one step when a dialogue triggers
 * it.
 */
#include "adventure/camera/AdventureObjectPositionMarker.h"

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(AdventureObjectPositionMarker)

Routine AdventureObjectPositionMarker::MarkerCoroutine() {
    const glm::vec3 place = Owner().transform.WorldPosition();
    if (!moveChildren) objectToPosition->transform.SetWorldPosition(place);
    // The parent stays put, and the children all end up on the same spot.
    if (moveChildren)
        for (Object* child : objectToPosition->Children())
            child->transform.SetWorldPosition(place);
    co_return;
}

}  // namespace quib
