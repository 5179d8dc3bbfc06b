#include "battle/hud/windows/UICameraMode.h"

#include "battle/flow/Battleground.h"
#include "battle/flow/input/BattleInputManager.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UICameraMode)

void UICameraMode::OnEnabled() {
    BattleInputManager* input = BattleInputManager::Main();
    if (input) WhileEnabled(input->OnCameraModeChanged, &UICameraMode::CameraModeChanged);
    CameraModeChanged(input && input->CameraMode());
}

void UICameraMode::CameraModeChanged(bool cameraMode) {
    for (const Ref<Object>& shown : {container, background})
        if (shown) shown->SetActive(cameraMode);
    if (cameraMode)
        others = ActiveElements::Override(Battleground::Current().activeElements, showUIElements);
    else
        others.End();
}

}  // namespace quib
