/*
 * Turns an element's world position into a camera movement, hands it to the camera and waits on
 * that same movement.
 */
#include "battle/elements/LookAtElement.h"

#include "battle/flow/camera/CameraMovementManagerXZ.h"
#include "battle/grid/field/CellElement.h"
#include "engine/objects/Object.h"

namespace quib {

Routine LookAtElement(Ref<CellElement> element, glm::vec2 offset, float zoom, float seconds) {
    auto* camera = CameraMovementManagerXZ::Instance();
    if (!element || !camera) co_return;
    const glm::vec3 place = element->Owner().transform.WorldPosition();
    // The ground is x and z: an element at (3, 1, 5) with offset (0, -2) gives the target (3, 3).
    const auto movement = std::make_shared<CameraMovement>(
        glm::vec2(place.x, place.z) + offset, zoom > 0 ? std::optional(zoom) : std::nullopt, seconds);
    camera->AddCameraMovement(movement, true);
    co_await *movement;
}

}  // namespace quib
