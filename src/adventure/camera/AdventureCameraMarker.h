#pragma once

#include "adventure/camera/AdventureDialogueMarker.h"
#include "adventure/camera/IAdventureCameraOverrideTarget.h"

namespace quib {

/// Points the camera here from a line of dialogue until the end of its node.
class AdventureCameraMarker : public AdventureDialogueMarker, public IAdventureCameraOverrideTarget {
public:
    Routine MarkerCoroutine() override;

    bool OverridePosition() const override { return true; }
    glm::vec2 Position() const override;
    const SpringImplicitVector2* MovementSpring() const override {
        return customMovementSpring ? &movementSpring : nullptr;
    }
    const SpringImplicitFloat* ZoomSpring() const override {
        return customZoomSpring ? &zoomSpring : nullptr;
    }

protected:
    void OnDisabled() override;
    /// Releases the camera, when the node ends or the marker is disabled.
    virtual void ReleaseCamera();

private:
    void NodeComplete(const std::string&) { ReleaseCamera(); }

    bool customMovementSpring = false;
    SpringImplicitVector2 movementSpring;
    bool customZoomSpring = false;
    SpringImplicitFloat zoomSpring;

    Subscriptions untilNodeEnds;

    BOOST_DESCRIBE_CLASS(AdventureCameraMarker, (AdventureDialogueMarker), (), (),
                         (customMovementSpring, movementSpring, customZoomSpring, zoomSpring))
};

}  // namespace quib
