#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Lets a button cycle through the game's languages.
class LanguageSwitcher : public Component {
public:
    /// Selects the next language, and saves it as the player's choice.
    void SwitchLanguage();

private:
    BOOST_DESCRIBE_CLASS(LanguageSwitcher, (Component), (), (), ())
};

}  // namespace quib
