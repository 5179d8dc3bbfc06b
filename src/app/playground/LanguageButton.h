#pragma once

#include "engine/objects/Component.h"

namespace quib {

/// Goes on to the next language of the game.
class LanguageButton : public engine::Component {
public:
    void NextLanguage();

    BOOST_DESCRIBE_CLASS(LanguageButton, (Component), (), (), ())
};

}  // namespace quib
