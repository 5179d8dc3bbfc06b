#pragma once

#include "battle/elements/markers/DialogueMarkerElement.h"

namespace quib {

/// Makes the camera look here. The one called "endCameraFocus" is shown when the level is won.
class CameraMarkerElement : public DialogueMarkerElement {
public:
    Routine MarkerCoroutine() override;

    glm::vec2 targetOffset{0};  // on the ground, in world units
    float targetZoom = -1;      // camera size; 0 or less: unchanged
    float duration = 1;         // seconds

private:
    BOOST_DESCRIBE_CLASS(CameraMarkerElement, (DialogueMarkerElement), (targetOffset, targetZoom, duration),
                         (), ())
};

}  // namespace quib
