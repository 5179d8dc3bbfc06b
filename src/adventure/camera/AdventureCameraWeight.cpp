/*
 * Registers with the camera movement while enabled, and pulls the more strongly the nearer the
 * given point is.
 */
#include "adventure/camera/AdventureCameraWeight.h"

#include <glm/geometric.hpp>

#include "adventure/camera/AdventureCameraMovement.h"
#include "engine/data/Describe.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(AdventureCameraWeight)

void AdventureCameraWeight::OnEnabled() {
    // Remembered so that OnDisabled leaves the same controller, even if Main has changed by then.
    controller = AdventureCameraMovement::Main();
    if (controller) controller->RegisterWeight(*this);
}

void AdventureCameraWeight::OnDisabled() {
    if (controller) controller->RemoveWeight(*this);
}

glm::vec2 AdventureCameraWeight::Position() const {
    return (targetPosition ? *targetPosition : Owner()).transform.WorldPosition();
}

float AdventureCameraWeight::InfluenceFor(glm::vec2 point) const {
    const glm::vec2 way = point - glm::vec2(Owner().transform.WorldPosition());
    // A point 3 units aside and 4 up counts as about 7.8 away instead of 5, since the 4 becomes
    // 7.24.
    const float distance = glm::length(way * glm::vec2(1, Perspective));
    return (1 - influenceRange.PositionClamped(distance)) * weight;
}

}  // namespace quib
