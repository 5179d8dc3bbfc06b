/*
 * Places a copy of an effect in front of the camera, at the point under a finger.
 */
#include "input/FingerEffects.h"

#include "engine/drawing/Camera.h"
#include "engine/frame/World.h"
#include "engine/input/Fingers.h"
#include "engine/objects/Copy.h"

namespace quib {

void FingerEffects::Show(const Finger& finger, const Ref<Object>& effect, const Ref<Object>& effectUI) {
    const Ref<Object>& shown = World::Current().Part<Fingers>().IsOverUi(finger.place) ? effectUI : effect;
    const Camera* camera = Camera::Main();
    if (!shown || !camera) return;
    static constexpr float distance = 5;
    Object& made = Copy(*shown, &camera->Owner());
    // A place on the screen is only a direction in the world, so it needs a distance from the
    // camera to become a point.
    made.transform.SetWorldPosition(camera->ScreenToWorld(finger.place, distance));
}

}  // namespace quib
