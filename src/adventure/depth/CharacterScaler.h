#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// The scale of characters at this point of a room. See CharacterScalerManager.
class CharacterScaler : public Component {
public:
    float characterScale = 1;

private:
    BOOST_DESCRIBE_CLASS(CharacterScaler, (Component), (characterScale), (), ())
};

}  // namespace quib
