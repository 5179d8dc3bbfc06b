/*
 * Lets heroes, their ghosts and monsters with overtowerSmallEnemies cross its cell at the default
 * cost, and loses one hitpoint's worth of damage when a hero enters. For others the usual monster
 * cost applies.
 */
#include "battle/enemies/elements/SmallEnemyElement.h"

#include "battle/grid/hitpoints/HitpointsModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(SmallEnemyElement)

GridTraversal::Cost SmallEnemyElement::CalculateTraversingCostInternal(CellElement& traverser,
                                                                       bool willStopInCell) {
    const auto* enemy = dynamic_cast<EnemyElement*>(&traverser);
    if ((enemy && enemy->overtowerSmallEnemies) ||
        traverser.Is(ElementKind::Player | ElementKind::PlayerGhost))
        return GridTraversal::DefaultCost;
    return EnemyElement::CalculateTraversingCostInternal(traverser, willStopInCell);
}

void SmallEnemyElement::OnAddedToCell() {
    EnemyElement::OnAddedToCell();
    WhileInCell(&Cell::OnElementAdded, &SmallEnemyElement::ElementEntered);
}

void SmallEnemyElement::ElementEntered(Cell&, CellElement& element) {
    // Player ghosts may cross as well, but only a Player squashes it. The damage goes straight to
    // the hitpoints, not through ReceiveAttack.
    if (!element.Is(ElementKind::Player) || !Hitpoints()) return;
    ElementAttack squash{.damage = 1, .origin = &element, .attacker = this};
    Hitpoints()->Damage(squash);
}

}  // namespace quib
