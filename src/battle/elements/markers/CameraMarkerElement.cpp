/*
 * Returns the routine of LookAtElement as its own, so the marker is done when that look is done.
 */
#include "battle/elements/markers/CameraMarkerElement.h"

#include "battle/elements/LookAtElement.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(CameraMarkerElement)

Routine CameraMarkerElement::MarkerCoroutine() {
    return LookAtElement(this, targetOffset, targetZoom, duration);
}

}  // namespace quib
