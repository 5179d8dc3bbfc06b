#pragma once

#include "engine/input/ActionReference.h"
#include "engine/input/InputAction.h"
#include "engine/objects/Component.h"

namespace engine {
class Button;
}

namespace quib {

/// Keyboard and gamepad support for scenes without the game's menus: makes the controls below its object
/// selectable, and lets the back and menu keys press `back`.
class MenuKeys : public engine::Component {
protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void Navigated(const engine::ActionEvent&) { isLooking = true; }
    void Left(const engine::ActionEvent&);

    engine::ActionReference navigate, cancel, menu;
    engine::Ref<engine::Button> back;

    bool isLooking = false;  // select a control in the next frame

    BOOST_DESCRIBE_CLASS(MenuKeys, (Component), (), (), (navigate, cancel, menu, back))
};

}  // namespace quib
