#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Creates a button for each language of the game. Attach it beside a UiRow for the layout, and a
/// UINavigationLoop for keyboard support.
class UILanguageChoice : public Component {
protected:
    void OnCreated() override;

private:
    Ref<Object> button;  // a template with a UILanguageButton

    BOOST_DESCRIBE_CLASS(UILanguageChoice, (Component), (), (), (button))
};

}  // namespace quib
