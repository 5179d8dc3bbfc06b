#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Lets the text beside it say which state of the game this is, and in which mode it runs.
class UIAppVersion : public Component {
protected:
    void OnEnabled() override;

private:
    BOOST_DESCRIBE_CLASS(UIAppVersion, (Component), (), (), ())
};

}  // namespace quib
