#pragma once

#include <glm/vec2.hpp>
#include <memory>
#include <span>

#include "battle/grid/ElementKind.h"
#include "core/Engine.h"

namespace quib {

class CameraMovement;
class MovingElement;
struct CameraMovementEffect;

/// What an attack has to know of the battle's camera.
struct AttackCameraSettings {
    float TransitionTime(ElementKind attacker) const;

    // Half the visible height, in units: the smaller, the closer.

    float defaultPlayerZoom = 12;
    float maxZoomSize = 0;  // the closest
    float maxDezoomSize = 0;

    // Seconds until it is there.

    float playersTransitionTime = 0.5f;
    float enemiesTransitionTime = 0.2f;
    float othersTransitionTime = 0.4f;
};

/// The battle's camera, as those on the grid move it. It is the controller of the CameraManager, and built
/// on top of the grid.
class IBattleCamera {
public:
    virtual AttackCameraSettings AttackSettings() const = 0;
    virtual void AddCameraMovement(std::shared_ptr<CameraMovement> movement, bool addToQueue) = 0;
    /// A finger begins to draw a path: the ground doesn't move under it.
    virtual void StayUnderFinger() {}

protected:
    virtual ~IBattleCamera() = default;
};

/// Shows the end of an attack: from the last cell of the attacker's path, or where he stands without one. The
/// effect is written for an attack upwards and turned into the direction of this one.
std::shared_ptr<CameraMovement> AttackCameraMovement(MovingElement& attacker,
                                                     const CameraMovementEffect& effect,
                                                     std::span<const glm::ivec2> path,
                                                     glm::ivec2 dragDirection,
                                                     const AttackCameraSettings& settings);
/// Moves the battle's camera like that, if there is one.
void LaunchAttackCameraMovement(MovingElement& attacker, const CameraMovementEffect& effect,
                                std::span<const glm::ivec2> path, glm::ivec2 dragDirection);

}  // namespace quib
