#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Has a button for each language that the game speaks. It stands beside a UiRow, which gives them their
/// places, and a UINavigationLoop, if keys are to walk through them.
class UILanguageChoice : public Component {
protected:
    void OnCreated() override;

private:
    Ref<Object> button;  // a template with a UILanguageButton

    BOOST_DESCRIBE_CLASS(UILanguageChoice, (Component), (), (), (button))
};

}  // namespace quib
