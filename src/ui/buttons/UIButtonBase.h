#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/ui/UiEvents.h"

namespace quib {

class QuibButton;

/// A component beside a QuibButton that says in OnClick what the button does. Without a button the object
/// itself is pressed, which then has no looks and no keys.
class UIButtonBase : public Component, public PointerClickHandler {
public:
    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    virtual void OnClick() = 0;

    Ref<QuibButton> button;  // while it is enabled

private:
    BOOST_DESCRIBE_CLASS(UIButtonBase, (Component), (), (), ())
};

}  // namespace quib
