#pragma once

#include "battle/grid/field/CellElement.h"
#include "engine/objects/Object.h"

namespace quib {

/// Stands in nobody's way and blocks nothing: floors, and whatever triggers, marks or receives something.
class DummyElement : public CellElement {
public:
    ElementKind Kinds() const override { return ElementKind::IgnoresGlitch; }
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement&, bool) override {
        return GridTraversal::DefaultCost;
    }
    Blocking BlockingForElement(CellElement&, DamageType) override { return Blocking::None; }

    Ref<Object> editorVisuals;  // shows level designers where it is; removed in the game

protected:
    void OnEnabled() override;

private:
    BOOST_DESCRIBE_CLASS(DummyElement, (CellElement), (editorVisuals), (), ())
};

}  // namespace quib
