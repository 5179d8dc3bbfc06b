/*
 * Gives DropFlight a path across the screen. DoEffect stores the look and the target; after the
 * delay, TakeOff moves the object under the UI camera and works out `start` and `way` in that
 * camera's coordinates. MoveTo then places the object from these two, with a separate easing for
 * each axis.
 */
#include "battle/grid/rendering/DropEffect.h"

#include <algorithm>
#include <cmath>

#include "core/math/Vectors.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "input/camera/CameraManager.h"

namespace quib {

REGISTER_COMPONENT(DropEffect)

EasingMethod DropEffect::PathEasing::Method(float swing) const {
    if (type != EasingType::Back) return Easing::EasingForType(type, direction);
    switch (direction) {
        case EasingDirection::In: return Easing::BackInCustom(swing);
        case EasingDirection::Out: return Easing::BackOutCustom(swing);
        case EasingDirection::InOut: break;
    }
    return Easing::BackInOutCustom(swing);
}

RoutineHandle DropEffect::DoEffect(const Gradient& newColors, float newWidth, glm::vec3 newTarget,
                                   float extraDelay) {
    colors = newColors;
    width = newWidth;
    target = newTarget;
    if (trail) trail->Owner().SetActive(false);  // or it would draw a line to the other camera
    return Begin(extraDelay);
}

void DropEffect::TakeOff() {
    start = XY(Owner().transform.LocalPosition());  // stays like that if there are no cameras
    const Camera *world = Camera::Main(), *ui = CameraManager::UICamera();
    if (world && ui) {
        // Goes through the viewport so that the UI camera shows the object at the same spot on the
        // screen as the main camera did.
        const glm::vec2 place = world->WorldToViewport(Owner().transform.WorldPosition());
        Owner().SetParent(&ui->Owner());
        start = XY(ui->Owner().transform.ToLocal(ui->ViewportToWorld(place)));
        way = XY(ui->Owner().transform.ToLocal(target)) + Randomize(targetScatter) - start;
    }
    // Comes before the trail is switched on, so that the trail begins at the new place.
    MoveTo(0);
    if (particles && changeColor) particles->startColor = ValueAt(colors, 0);
    if (!trail) return;
    trail->Owner().SetActive(true);
    if (changeColor) trail->colors = colors;
    if (width > 0) trail->widthMultiplier = width;
}

void DropEffect::MoveTo(float share) {
    constexpr float longClimb = 15, distance = 5;  // in units
    // A climb of 6 gives 1 - 6 / 15 = 0.6, so `up` is 60% eased and 40% linear. From 15 on, the
    // clamp holds it at 0 and the climb is linear.
    const float back = std::clamp(1 - std::abs(way.y) / longClimb, 0.0f, 1.0f);
    const float across = horizontalEasing.Method(backSwingAmount)(share);
    const float up = std::lerp(share, verticalEasing.Method(backSwingAmount)(share), back);
    Owner().transform.SetLocalPosition(XY(start + way * glm::vec2(across, up), distance));
}

}  // namespace quib
