#pragma once

#include <string>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Replaces placeholders such as %ActionBattlereset% in the UiText beside it with the names of the player's
/// buttons, and updates them when the player changes devices.
class TextInputNamesUpdater : public Component {
protected:
    void OnEnabled() override;

private:
    void TextChanged();
    void UpdateInputNamesInText();

    std::string originalValue;  // including the placeholders
    std::string shown;

    BOOST_DESCRIBE_CLASS(TextInputNamesUpdater, (Component), (), (), ())
};

}  // namespace quib
