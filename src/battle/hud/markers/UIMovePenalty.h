#pragma once

#include "battle/grid/field/CellElement.h"
#include "battle/hud/markers/UIAboveHeadElement.h"

namespace quib {

/// The element stands where a step costs more than usual.
class UIMovePenalty : public UIAboveHeadElement {
protected:
    void OnEnabled() override;

private:
    void CellChanged(Cell*, std::span<const Ref<Cell>>, CellElement&) { Update(); }
    void Update();

    Ref<CellElement> element;

    BOOST_DESCRIBE_CLASS(UIMovePenalty, (UIAboveHeadElement), (), (), ())
};

}  // namespace quib
