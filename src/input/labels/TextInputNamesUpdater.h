#pragma once

#include <string>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Writes the names of the player's buttons into the UiText beside it, wherever that has an
/// %ActionBattlereset% or the like, and keeps them right when the player takes up another device.
class TextInputNamesUpdater : public Component {
protected:
    void OnEnabled() override;

private:
    void TextChanged();
    void UpdateInputNamesInText();

    std::string originalValue;  // with its placeholders
    std::string shown;

    BOOST_DESCRIBE_CLASS(TextInputNamesUpdater, (Component), (), (), ())
};

}  // namespace quib
