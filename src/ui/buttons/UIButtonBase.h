#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/ui/UiEvents.h"

namespace quib {

class QuibButton;

/// Base of the components that define what the QuibButton beside them does, in OnClick. Without a button,
/// clicks on the object itself count, but there is no visual feedback and no keyboard support.
class UIButtonBase : public Component, public PointerClickHandler {
public:
    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    virtual void OnClick() = 0;

    Ref<QuibButton> button;  // set while enabled

private:
    BOOST_DESCRIBE_CLASS(UIButtonBase, (Component), (), (), ())
};

}  // namespace quib
