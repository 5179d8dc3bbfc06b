/*
 * Copies an object and places it in world space below a container.
 */
#include "spare/objects/Placing.h"

#include "engine/objects/Copy.h"

namespace quib {

Object& Containers::CreateInstance(const Object& original, Object* container, glm::vec3 position,
                                   const glm::quat& rotation) {
    return Copy(original, [&](Object& copy) {
        // The parent is set first, so that the world position and rotation hold below this
        // container.
        copy.SetParent(container);
        copy.transform.SetWorldPosition(position);
        copy.transform.SetWorldRotation(rotation);
    });
}

}  // namespace quib
