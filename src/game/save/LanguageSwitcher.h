#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// For a button that goes through the languages of the game.
class LanguageSwitcher : public Component {
public:
    /// The next one; it becomes the player's choice.
    void SwitchLanguage();

private:
    BOOST_DESCRIBE_CLASS(LanguageSwitcher, (Component), (), (), ())
};

}  // namespace quib
