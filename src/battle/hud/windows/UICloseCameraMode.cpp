/*
 * Reacts as soon as the pointer goes down, and releases the lock before it turns the camera mode
 * off.
 */
#include "battle/hud/windows/UICloseCameraMode.h"

#include "battle/flow/input/BattleInputManager.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UICloseCameraMode)

void UICloseCameraMode::OnPointerDown(const PointerEvent&) {
    BattleInputManager* input = BattleInputManager::Main();
    if (!input) return;
    input->SetLockCameraMode(false);
    input->SetCameraMode(false);
}

}  // namespace quib
