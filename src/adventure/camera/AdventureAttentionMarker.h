#pragma once

#include <glm/vec3.hpp>

#include "adventure/camera/AdventureCameraMarker.h"

namespace quib {

/// Makes the thing a dialogue is about glow and bounce until the dialogue node ends. Attach it to that thing.
class AdventureAttentionMarker : public AdventureCameraMarker {
public:
    Routine MarkerCoroutine() override;

protected:
    void ReleaseCamera() override;

private:
    Routine Jump();
    void ShowUsedEffect() const;
    void ShowOutline(bool value);

    float bounceScale = 1.9f;  // scale while it bounces

    RoutineHandle jumping;
    glm::vec3 originalScale{1};

    BOOST_DESCRIBE_CLASS(AdventureAttentionMarker, (AdventureCameraMarker), (), (), (bounceScale))
};

}  // namespace quib
