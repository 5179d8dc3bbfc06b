/*
 * Starts the camera mode on a click, and decides in every frame whether the button for it is
 * shown. The click only changes the mode in BattleInputManager; the next OnFrame reads it there
 * and hides the button.
 */
#include "battle/hud/windows/UISwitchCameraMode.h"

#include "battle/flow/input/BattleInputManager.h"
#include "engine/data/Describe.h"
#include "input/InputManager.h"
#include "ui/buttons/QuibButton.h"
#include "ui/layout/AnimatedVisibility.h"

namespace quib {

REGISTER_COMPONENT(UISwitchCameraMode)

void UISwitchCameraMode::OnEnabled() {
    if (button) WhileEnabled(button->OnClick, &UISwitchCameraMode::OnClick);
}

void UISwitchCameraMode::OnFrame() {
    const BattleInputManager* battleInput = BattleInputManager::Main();
    const InputManager* input = InputManager::Main();
    if (!button || !battleInput || !input) return;
    // A pressed button has to stay until the finger is lifted.
    if (input->UsingTouch() && button->IsButtonPressed()) return;
    // Shown only while a gamepad is used and the mode is still off.
    AnimatedVisibility::Show(button->Owner(), !battleInput->CameraMode() && input->UsingGamepad());
}

void UISwitchCameraMode::OnClick() {
    if (auto* input = BattleInputManager::Main()) input->SetCameraMode(true);
}

}  // namespace quib
