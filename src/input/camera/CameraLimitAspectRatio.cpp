/*
 * Recomputes the viewport of the camera beside it when the screen changes, the current range
 * changes or another range is set. SetCurrentRange moves the subscription from the old range to
 * the new one, so only the current range triggers updates.
 */
#include "input/camera/CameraLimitAspectRatio.h"

#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(CameraLimitAspectRatio)

void CameraLimitAspectRatio::OnEnabled() {
    WhileEnabled(World::Current().Part<Screen>().OnChanged, &CameraLimitAspectRatio::UpdateViewport);
    // Disabling cleared the current range, so enabling starts with the initial one again.
    SetCurrentRange(range.Get());
}

void CameraLimitAspectRatio::SetCurrentRange(CameraAspectRatioRange* value) {
    if (currentRange == value) return;
    if (currentRange) currentRange->OnChanged.Unsubscribe(this, &CameraLimitAspectRatio::UpdateViewport);
    currentRange = value;
    if (value) value->OnChanged.Subscribe(this, &CameraLimitAspectRatio::UpdateViewport);
    UpdateViewport();
}

void CameraLimitAspectRatio::UpdateViewport() {
    auto* camera = Get<Camera>();
    // Without a valid range, the last viewport stays.
    if (!camera || !currentRange || !currentRange->IsValid()) return;
    const glm::vec2 pixels = World::Current().Part<Screen>().Pixels();
    camera->viewport = currentRange->ViewportOn(pixels.x / pixels.y);
}

}  // namespace quib
