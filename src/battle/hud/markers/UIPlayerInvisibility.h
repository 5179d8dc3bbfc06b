#pragma once

#include "battle/grid/elements/MovingElement.h"
#include "battle/hud/markers/UIAboveHeadElement.h"

namespace quib {

/// Shown when monsters can't see the hero, and no ghost shows where he will be.
class UIPlayerInvisibility : public UIAboveHeadElement {
protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    Ref<MovingElement> element;

    BOOST_DESCRIBE_CLASS(UIPlayerInvisibility, (UIAboveHeadElement), (), (), ())
};

}  // namespace quib
