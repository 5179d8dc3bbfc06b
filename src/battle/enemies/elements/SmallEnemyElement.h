#pragma once

#include "battle/enemies/elements/EnemyElement.h"

namespace quib {

/// So small that heroes and some monsters walk over it. It doesn't survive many heroes.
class SmallEnemyElement : public EnemyElement {
public:
    ElementKind Kinds() const override { return EnemyElement::Kinds() | ElementKind::Minion; }
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell) override;

protected:
    void OnAddedToCell() override;

private:
    void ElementEntered(Cell&, CellElement& element);

    BOOST_DESCRIBE_CLASS(SmallEnemyElement, (EnemyElement), (), (), ())
};

}  // namespace quib
