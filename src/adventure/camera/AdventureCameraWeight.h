#pragma once

#include "adventure/camera/IAdventureCameraWeight.h"
#include "core/math/Range.h"
#include "engine/objects/Component.h"

namespace quib {

class AdventureCameraMovement;

/// Draws the camera to a place in the room when the character comes near.
class AdventureCameraWeight : public Component, public IAdventureCameraWeight {
public:
    /// The floor is seen at a slant, so vertical distances in the picture are really longer.
    static constexpr float Perspective = 1.81f;

    bool InfluencesPosition() const override { return influencePosition; }
    glm::vec2 Position() const override;
    bool InfluencesZoom() const override { return influenceZoom; }
    float Zoom() const override { return targetZoom; }
    float InfluenceFor(glm::vec2 point) const override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    bool influencePosition = false;
    Ref<Object> targetPosition;  // where the camera looks; null: here
    bool influenceZoom = false;
    float targetZoom = 0;
    Range influenceRange;  // full influence up to min units away, none beyond max
    float weight = 1;

    Ref<AdventureCameraMovement> controller;

    BOOST_DESCRIBE_CLASS(AdventureCameraWeight, (Component), (), (),
                         (influencePosition, targetPosition, influenceZoom, targetZoom, influenceRange,
                          weight))
};

}  // namespace quib
