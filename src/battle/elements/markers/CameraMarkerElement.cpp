#include "battle/elements/markers/CameraMarkerElement.h"

#include "battle/elements/LookAtElement.h"
#include "battle/flow/camera/CameraMovementManagerXZ.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(CameraMarkerElement)

static Routine ShowField(CameraMovementManagerXZ& camera) {
    co_await *camera.ShowField();
}

/// Zooming out this far means the whole field, free of the interface.
Routine CameraMarkerElement::MarkerCoroutine() {
    auto* camera = CameraMovementManagerXZ::Instance();
    if (camera && targetZoom >= camera->playerOverviewMaxZoom) return ShowField(*camera);
    return LookAtElement(this, targetOffset, targetZoom, duration);
}

}  // namespace quib
