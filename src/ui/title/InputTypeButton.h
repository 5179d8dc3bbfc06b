#pragma once

#include "engine/objects/Component.h"
#include "game/catalog/InputType.h"

namespace quib {

/// Hides a button for choosing the tutorial's controls if those controls aren't available.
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
