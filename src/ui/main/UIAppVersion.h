#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Shows the version and mode of the game in the text beside it.
class UIAppVersion : public Component {
protected:
    void OnEnabled() override;

private:
    BOOST_DESCRIBE_CLASS(UIAppVersion, (Component), (), (), ())
};

}  // namespace quib
