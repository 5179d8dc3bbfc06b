/*
 * Hands the game's camera to this rig when it is enabled. Without a camera manager, enabling does
 * nothing and Cam returns null.
 */
#include "input/camera/CameraRig.h"

#include "engine/data/Describe.h"
#include "input/camera/CameraManager.h"

namespace quib {

REGISTER_COMPONENT(CameraRig)

Camera* CameraRig::Cam() const {
    const CameraManager* manager = CameraManager::Main();
    return manager ? manager->Cam() : nullptr;
}

void CameraRig::OnEnabled() {
    if (CameraManager* manager = CameraManager::Main()) manager->SetRig(*this);
}

}  // namespace quib
