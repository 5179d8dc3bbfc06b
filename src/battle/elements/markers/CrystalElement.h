#pragma once

#include "battle/elements/markers/DialogueMarkerElement.h"

namespace quib {

/// A crystal that breaks when a dialogue says so, and can take all monsters with it.
class CrystalElement : public DialogueMarkerElement {
public:
    Routine MarkerCoroutine() override;

    // Times in seconds, and what the camera shows meanwhile.
    float waitBefore = 0;
    float cameraFocusDuration = 0;
    glm::vec2 cameraFocusOffset{0};
    float cameraFocusZoom = 0;  // 0 or less: unchanged
    float waitAfter = 0;
    bool killRemainingEnemies = false;

private:
    BOOST_DESCRIBE_CLASS(CrystalElement, (DialogueMarkerElement),
                         (waitBefore, cameraFocusDuration, cameraFocusOffset, cameraFocusZoom, waitAfter,
                          killRemainingEnemies),
                         (), ())
};

}  // namespace quib
