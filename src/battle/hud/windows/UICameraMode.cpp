/*
 * Follows the camera mode of the BattleInputManager: while it is on, two objects are shown and an
 * override limits the battle's active elements. Switched adds the sound to a change.
 */
#include "battle/hud/windows/UICameraMode.h"

#include "battle/flow/Battleground.h"
#include "battle/flow/input/BattleInputManager.h"
#include "engine/data/Describe.h"
#include "presentation/audio/Sound.h"

namespace quib {

REGISTER_COMPONENT(UICameraMode)

void UICameraMode::OnEnabled() {
    BattleInputManager* input = BattleInputManager::Main();
    if (input) WhileEnabled(input->OnCameraModeChanged, &UICameraMode::Switched);
    // Takes over the present mode silently. Without a manager it counts as off.
    CameraModeChanged(input && input->CameraMode());
}

void UICameraMode::Switched(bool cameraMode) {
    Sound::Play(*this, switchSound.Get());
    CameraModeChanged(cameraMode);
}

void UICameraMode::CameraModeChanged(bool cameraMode) {
    for (const Ref<Object>& shown : {container, background})
        if (shown) shown->SetActive(cameraMode);
    // The override lasts until End, which OnDisabled also reaches.
    if (cameraMode)
        others = ActiveElements::Override(Battleground::Current().activeElements, showUIElements);
    else
        others.End();
}

}  // namespace quib
