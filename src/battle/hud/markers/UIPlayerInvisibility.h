#pragma once

#include "battle/grid/elements/MovingElement.h"
#include "battle/hud/markers/UIAboveHeadElement.h"

namespace quib {

/// The monsters can't see him, and nothing else on the grid shows where he will be.
class UIPlayerInvisibility : public UIAboveHeadElement {
protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    Ref<MovingElement> element;

    BOOST_DESCRIBE_CLASS(UIPlayerInvisibility, (UIAboveHeadElement), (), (), ())
};

}  // namespace quib
