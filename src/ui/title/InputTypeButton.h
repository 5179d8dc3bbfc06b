#pragma once

#include "engine/objects/Component.h"
#include "game/catalog/InputType.h"

namespace quib {

/// For the buttons that choose the controls of the tutorial: those for controls that aren't at hand aren't
/// shown.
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
