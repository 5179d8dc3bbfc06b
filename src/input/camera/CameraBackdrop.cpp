/*
 * Places a picture in front of the main camera each late frame, facing it and large enough to fill
 * its view. The first frame with a sprite fixes the starting point from which the parallax shift
 * is measured.
 */
#include "input/camera/CameraBackdrop.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/gtc/quaternion.hpp>

#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(CameraBackdrop)

void CameraBackdrop::OnLateFrame() {
    if (const Camera* camera = Camera::Main()) Cover(*camera);
}

void CameraBackdrop::Cover(const Camera& camera) {
    const auto* renderer = Owner().Get<SpriteRenderer>();
    if (!renderer || !renderer->sprite) return;
    const Transform& view = camera.Owner().transform;
    if (!start) start = view.WorldPosition();

    const glm::vec2 room{camera.VisibleWidth(), camera.VisibleHeight()};
    const glm::vec2 picture = renderer->sprite->Size();
    const glm::vec2 wanted = room / seen, least = room / picture;
    // The smaller wanted scale shows all of `seen`, but covering the view comes first. A view of
    // 12.8 x 9.6 wants 1, yet a 14 x 8 picture needs 9.6 / 8 = 1.2.
    const float scale = std::max({std::min(wanted.x, wanted.y), least.x, least.y});

    const glm::vec3 way = glm::inverse(view.WorldRotation()) * (view.WorldPosition() - *start);
    // Half of what overhangs the view, so the shift can't uncover an edge. Rounding could make it
    // slightly negative, which would reverse the limits of the clamp.
    const glm::vec2 spare = max(glm::vec2(0), picture * scale - room) / 2.0f;
    const glm::vec2 behind = clamp(-follow * glm::vec2(way), -spare, spare);
    Owner().transform.SetWorldRotation(view.WorldRotation());
    Owner().transform.SetWorldPosition(camera.ViewportToWorld(glm::vec2(0.5f) + behind / room, distance));
    Owner().transform.SetLocalScale({scale, scale, 1});
}

}  // namespace quib
