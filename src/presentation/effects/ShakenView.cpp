/*
 * Sends moves and zooms either to the menu that holds the effect's target or to the main camera.
 * The choice is made once, on construction, while the camera is looked up at each call.
 */
#include "presentation/effects/ShakenView.h"

#include <glm/gtc/quaternion.hpp>

#include "engine/drawing/Camera.h"
#include "engine/ui/UiRect.h"
#include "presentation/effects/FrameShakes.h"

namespace quib {

static FrameShakes& CurrentShakes() {
    return World::Current().Part<FrameShakes>();
}

ShakenView::ShakenView(const EffectTarget& target)
    : isMenu(target.component && UiRect::Find(target.component->Owner())) {
    // isMenu stays true after the menu is destroyed, so the effect stops instead of jumping to the
    // camera.
    if (isMenu) menu = &target.component->Owner();
}

// The distance is along the camera's own axes: if it is turned 90° about z, (1, 0) becomes (0, 1)
// in its parent's space.
void ShakenView::Move(glm::vec2 distance) const {
    Camera* camera = Camera::Main();
    if (menu)
        CurrentShakes().Move(*menu, {distance, 0});
    else if (!isMenu && camera)
        CurrentShakes().Move(camera->Owner(),
                             camera->Owner().transform.LocalRotation() * glm::vec3(distance, 0));
}

void ShakenView::Zoom(float difference) const {
    Camera* camera = Camera::Main();
    if (menu)
        CurrentShakes().Grow(*menu, difference);
    else if (!isMenu && camera)
        CurrentShakes().Zoom(*camera, difference);
}

// Changes the real scale or size, so calls add up: twice 0.5 leaves 1.
void ShakenView::StayZoomed(float difference) const {
    Camera* camera = Camera::Main();
    if (menu)
        menu->transform.SetLocalScale(menu->transform.LocalScale() + glm::vec3(difference, difference, 0));
    else if (!isMenu && camera)
        camera->size += difference;
}

}  // namespace quib
