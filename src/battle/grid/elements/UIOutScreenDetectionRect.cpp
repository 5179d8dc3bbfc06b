/*
 * Projects two opposite corners of the body through the camera to get its screen rectangle.
 */
#include "battle/grid/elements/UIOutScreenDetectionRect.h"

#include <glm/common.hpp>

#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(UIOutScreenDetectionRect)

Rect UIOutScreenDetectionRect::OnScreen(const Object& there, const Camera& camera) const {
    auto seen = [&](glm::vec2 point) {
        return glm::vec2(camera.WorldToScreen(there.transform.ToWorld({point, 0})));
    };
    const glm::vec2 one = seen(body.min), other = seen(body.Max());
    // The projection may swap the corners, so the position is their minimum and the size is
    // absolute.
    return {glm::min(one, other), glm::abs(other - one)};
}

}  // namespace quib
