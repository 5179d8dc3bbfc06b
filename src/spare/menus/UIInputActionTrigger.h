#pragma once

#include "engine/input/ActionReference.h"
#include "engine/objects/Component.h"
#include "game/catalog/InputType.h"

namespace engine {
struct ActionEvent;
}

namespace quib {

/// Presses the button beside it when the action is performed.
class UIInputActionTrigger : public Component {
protected:
    void OnEnabled() override;

private:
    void ActionPerformed(const ActionEvent&);

    ActionReference action;
    InputTypeMask inputTypes = InputTypeMask::All;  // ignored with other input types

    BOOST_DESCRIBE_CLASS(UIInputActionTrigger, (Component), (), (), (action, inputTypes))
};

}  // namespace quib
