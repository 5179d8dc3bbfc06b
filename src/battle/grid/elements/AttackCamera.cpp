/*
 * Turns an attack's camera effect into a movement with a target point, an optional zoom and a
 * duration. LaunchAttackCameraMovement finds the battle camera, has AttackCameraMovement build the
 * movement from that camera's settings, and passes the result back to the camera.
 */
#include "battle/grid/elements/AttackCamera.h"

#include <algorithm>

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"
#include "input/camera/CameraManager.h"
#include "input/camera/CameraMovement.h"
#include "input/camera/CameraMovementEffect.h"

namespace quib {

float AttackCameraSettings::TransitionTime(ElementKind attacker) const {
    // Enemy is tested first, so it decides for an attacker that has both kinds.
    if (HasAny(attacker, ElementKind::Enemy)) return enemiesTransitionTime;
    return HasAny(attacker, ElementKind::Player) ? playersTransitionTime : othersTransitionTime;
}

static std::optional<float> ZoomOf(const CameraMovementEffect& effect, const AttackCameraSettings& settings) {
    // A positive variation brings the camera closer, because a smaller size shows less. With a
    // default of 12 and a limit of 9, a variation of 4 gives 8, raised to 9. Negative variations
    // are capped from the other side, and 0 without a return to the default yields no zoom at all.
    const float zoom = settings.defaultPlayerZoom - effect.zoomVariation;
    if (effect.zoomVariation > 0) return std::max(zoom, settings.maxZoomSize);
    if (effect.zoomVariation < 0) return std::min(zoom, settings.maxDezoomSize);
    return effect.backToDefaultZoom ? std::optional(zoom) : std::nullopt;
}

std::shared_ptr<CameraMovement> AttackCameraMovement(MovingElement& attacker,
                                                     const CameraMovementEffect& effect,
                                                     std::span<const glm::ivec2> path,
                                                     glm::ivec2 dragDirection,
                                                     const AttackCameraSettings& settings) {
    // Dereferenced without a test, so callers must make sure that the attacker has a ghost or own
    // cell, as LaunchAttackCameraMovement does.
    const Cell& stand = *attacker.GhostOrOwnCell();
    glm::ivec2 focus = path.empty() ? stand.coords : path.back();
    if (effect.cellRelativePosition != glm::ivec2(0))
        focus += GridTraversal::RotateToDirection(effect.cellRelativePosition, dragDirection);
    const glm::vec3 place = stand.HomeGrid().WorldPointForCell(focus);
    return std::make_shared<CameraMovement>(
        glm::vec2(place.x, place.z), ZoomOf(effect, settings),
        effect.customTransitionTime ? effect.transitionTime : settings.TransitionTime(attacker.Kinds()));
}

void LaunchAttackCameraMovement(MovingElement& attacker, const CameraMovementEffect& effect,
                                std::span<const glm::ivec2> path, glm::ivec2 dragDirection) {
    const CameraManager* manager = CameraManager::Main();
    auto* camera = manager ? manager->GetController<IBattleCamera>() : nullptr;
    if (!camera || !attacker.GhostOrOwnCell()) return;
    camera->ShowAttack(AttackCameraMovement(attacker, effect, path, dragDirection, camera->AttackSettings()));
}

}  // namespace quib
