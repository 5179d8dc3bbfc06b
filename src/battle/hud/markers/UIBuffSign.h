#pragma once

#include "battle/grid/field/CellElement.h"
#include "battle/hud/markers/UIAboveHeadElement.h"
#include "engine/drawing/SpriteRenderer.h"

namespace quib {

/// Shows the sign of the latest buff that has one.
class UIBuffSign : public UIAboveHeadElement {
protected:
    void OnEnabled() override;

private:
    void BuffsChanged(CellElement& element, ElementBuff&);

    Ref<SpriteRenderer> picture;

    BOOST_DESCRIBE_CLASS(UIBuffSign, (UIAboveHeadElement), (), (), (picture))
};

}  // namespace quib
