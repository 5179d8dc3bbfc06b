#pragma once

#include "engine/objects/Component.h"
#include "game/catalog/InputType.h"

namespace quib {

/// For the buttons with which the player chooses his controls for the tutorial: those that he doesn't have
/// here aren't shown.
class InputTypeButton : public Component {
public:
    InputTypeMask Type() const { return inputType; }

protected:
    void OnEnabled() override;

private:
    InputTypeMask inputType = InputTypeMask::None;

    BOOST_DESCRIBE_CLASS(InputTypeButton, (Component), (), (), (inputType))
};

}  // namespace quib
