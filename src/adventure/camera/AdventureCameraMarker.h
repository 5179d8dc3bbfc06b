#pragma once

#include "adventure/camera/AdventureDialogueMarker.h"
#include "adventure/camera/IAdventureCameraOverrideTarget.h"

namespace quib {

/// The camera looks here from a line of a dialogue to the end of its node.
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
    /// When the node has ended, or this has.
    virtual void GiveBack();

private:
    void NodeComplete(const std::string&) { GiveBack(); }

    bool customMovementSpring = false;
    SpringImplicitVector2 movementSpring;
    bool customZoomSpring = false;
    SpringImplicitFloat zoomSpring;

    Subscriptions untilNodeEnds;

    BOOST_DESCRIBE_CLASS(AdventureCameraMarker, (AdventureDialogueMarker), (), (),
                         (customMovementSpring, movementSpring, customZoomSpring, zoomSpring))
};

}  // namespace quib
