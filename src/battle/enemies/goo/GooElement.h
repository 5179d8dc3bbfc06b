#pragma once

#include "battle/grid/elements/CleanableElement.h"

namespace quib {

/// A puddle that holds up whoever crosses it, and hurts heroes.
class GooElement : public CleanableElement {
public:
    ElementKind Kinds() const override { return ElementKind::Goo; }
    /// There is never more than one in a cell.
    bool CanTraverseCell(Cell& cell, bool willStopInCell = true) override;
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell) override;
    DamageResult ReceiveAttack(ElementAttack attack) override;

    int traversalCost = 1;  // in steps
    int traversalDamage = 0;
    DamageType traversalDamageType = DamageType::Regular;
    Ref<Object> crossFX;         // in its cell, each time it hurts somebody
    float attackeeWaitTime = 0;  // seconds for which it holds up a hero

protected:
    void OnAddedToCell() override;
    void OnStruck(const ElementAttack& attack, DamageResult result) override;

private:
    void ElementEntered(Cell&, CellElement& element);
    Routine HoldUp(Ref<Cell> cell, Ref<CellElement> element);

    BOOST_DESCRIBE_CLASS(GooElement, (CleanableElement),
                         (traversalCost, traversalDamage, traversalDamageType, crossFX, attackeeWaitTime), (),
                         ())
};

}  // namespace quib
