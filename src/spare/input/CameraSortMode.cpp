/*
 * Sets the sorting axis of the neighbouring camera while enabled and puts it back to zero when
 * disabled. The axis is worked out once, on enabling, so a changed mode has no effect until the
 * next time.
 */
#include "spare/input/CameraSortMode.h"

#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/DrawList.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(CameraSortMode)

void CameraSortMode::OnEnabled() {
    auto* camera = Get<Camera>();
    if (!camera) return;
    camera->sortAxis = mode != Mode::CustomAxis ? glm::vec3(0)
                       : useCameraForwardAxis   ? camera->View().ahead
                                                : axis;
}

void CameraSortMode::OnDisabled() {
    if (auto* camera = Get<Camera>()) camera->sortAxis = glm::vec3(0);
}

}  // namespace quib
