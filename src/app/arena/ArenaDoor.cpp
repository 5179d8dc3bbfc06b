/*
 * Blocks its cell or lets others through by one flag that signals set or flip. A change switches
 * the idle animation, reports the new traversal cost and, on closing, kicks out the moving
 * elements in the cell.
 */
#include "app/arena/ArenaDoor.h"

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(ArenaDoor)

GridTraversal::Cost ArenaDoor::CalculateTraversingCostInternal(CellElement&, bool) {
    return isOpen ? GridTraversal::DefaultCost : GridTraversal::ImpassableCost;
}

Blocking ArenaDoor::BlockingForElement(CellElement& element, DamageType damageType) {
    return isOpen ? Blocking::None : CellElement::BlockingForElement(element, damageType);
}

void ArenaDoor::SetOpen(bool value) {
    if (std::exchange(isOpen, value) == value) return;
    if (Animation()) Animation()->ChangeIdle(isOpen ? open : closed);
    Cell* cell = MainCell();
    if (!cell) return;
    cell->OnTraversalCostChanged(*cell, *this);
    if (isOpen) return;
    // A copy, since whoever is kicked out may leave the cell meanwhile.
    for (const Ref<CellElement>& element : EnumeratePooledCopy(cell->Elements()))
        if (auto* moving = dynamic_cast<MovingElement*>(element.Get())) moving->KickOut(*this);
}

}  // namespace quib
