#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"

namespace quib {

class QuibButton;

/// Shows the button that starts the camera mode, for gamepads. Fingers and the mouse don't need it, as they
/// can always move the camera. Sits on a parent of the button, because it switches the button off.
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
