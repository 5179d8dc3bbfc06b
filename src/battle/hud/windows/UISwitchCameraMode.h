#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"

namespace quib {

class QuibButton;

/// Shows the button with which keys and gamepads begin to move the camera. Fingers don't need it: they move it
/// anyway. It stands above the button, which it switches off.
class UISwitchCameraMode : public Component {
protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    void OnClick();

    Ref<QuibButton> button;

    BOOST_DESCRIBE_CLASS(UISwitchCameraMode, (Component), (), (), (button))
};

}  // namespace quib
