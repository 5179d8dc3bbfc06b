#pragma once

#include "engine/input/ActionReference.h"
#include "engine/input/InputAction.h"
#include "engine/objects/Component.h"

namespace engine {
class Button;
}

namespace quib {

/// Lets keys and gamepads use the controls below its object, and leave with those that go back elsewhere. For
/// scenes to try things out, which are without the menus of the game.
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

    bool isLooking = false;  // for a control to begin with

    BOOST_DESCRIBE_CLASS(MenuKeys, (Component), (), (), (navigate, cancel, menu, back))
};

}  // namespace quib
