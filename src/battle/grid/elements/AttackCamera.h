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

/// What attacks need to know about the battle's camera.
struct AttackCameraSettings {
    float TransitionTime(ElementKind attacker) const;

    // Half the visible height, in units: smaller is closer.

    float defaultPlayerZoom = 12;
    float maxZoomSize = 0;  // the closest
    float maxDezoomSize = 0;

    // The length of the camera's move, in seconds.

    float playersTransitionTime = 0.5f;
    float enemiesTransitionTime = 0.2f;
    float othersTransitionTime = 0.4f;
};

/// The battle's camera as elements see it: the controller of the CameraManager, built on top of the grid.
class IBattleCamera {
public:
    virtual AttackCameraSettings AttackSettings() const = 0;
    virtual void AddCameraMovement(std::shared_ptr<CameraMovement> movement, bool addToQueue) = 0;
    /// Adds the movement for a hero's attack.
    virtual void ShowAttack(const std::shared_ptr<CameraMovement>& movement) = 0;
    /// A finger starts to draw a path, so the ground must not move under it.
    virtual void HoldStillForDrag() {}

protected:
    virtual ~IBattleCamera() = default;
};

/// Shows the end of an attack: the last cell of the attacker's path, or where he stands if there is none. The
/// effect is written for an attack upwards, and rotated to match `dragDirection`.
std::shared_ptr<CameraMovement> AttackCameraMovement(MovingElement& attacker,
                                                     const CameraMovementEffect& effect,
                                                     std::span<const glm::ivec2> path,
                                                     glm::ivec2 dragDirection,
                                                     const AttackCameraSettings& settings);
/// Applies that movement to the battle's camera, if there is one.
void LaunchAttackCameraMovement(MovingElement& attacker, const CameraMovementEffect& effect,
                                std::span<const glm::ivec2> path, glm::ivec2 dragDirection);

}  // namespace quib
