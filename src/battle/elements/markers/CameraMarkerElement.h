#pragma once

#include "battle/elements/markers/DialogueMarkerElement.h"

namespace quib {

/// The camera looks here. The one called "endCameraFocus" is shown when the level is won.
class CameraMarkerElement : public DialogueMarkerElement {
public:
    Routine MarkerCoroutine() override;

    glm::vec2 targetOffset{0};  // in units on the ground
    float targetZoom = -1;      // the size of the camera; 0 or less: as it is
    float duration = 1;         // seconds

private:
    BOOST_DESCRIBE_CLASS(CameraMarkerElement, (DialogueMarkerElement), (targetOffset, targetZoom, duration),
                         (), ())
};

}  // namespace quib
