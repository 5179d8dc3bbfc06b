#pragma once

#include "battle/flow/display/ActiveElements.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

/// The interface while the player moves the camera instead of the heroes.
class UICameraMode : public Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override { CameraModeChanged(false); }

private:
    void Switched(bool cameraMode);
    void CameraModeChanged(bool cameraMode);

    Ref<Object> container;
    Ref<Object> background;
    BattleUIElements showUIElements = BattleUIElements::None;  // that stay visible
    Ref<SoundDef> switchSound;

    ActiveElements::Override others;

    BOOST_DESCRIBE_CLASS(UICameraMode, (Component), (), (),
                         (container, background, showUIElements, switchSound))
};

}  // namespace quib
