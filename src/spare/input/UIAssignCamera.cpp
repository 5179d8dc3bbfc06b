/*
 * Gives the neighbouring canvas a camera on enabling, unless it already has one, the type is None
 * or the wanted camera doesn't exist yet.
 */
#include "spare/input/UIAssignCamera.h"

#include "engine/data/Describe.h"
#include "engine/ui/Canvas.h"
#include "input/camera/CameraManager.h"

namespace quib {

REGISTER_COMPONENT(UIAssignCamera)

void UIAssignCamera::OnEnabled() {
    auto* canvas = Get<Canvas>();
    if (!canvas || canvas->ViewingCamera() || cameraType == CameraType::None) return;
    Camera* camera = cameraType == CameraType::Main ? Camera::Main() : CameraManager::UICamera();
    if (camera) canvas->SetCamera(camera);
}

}  // namespace quib
