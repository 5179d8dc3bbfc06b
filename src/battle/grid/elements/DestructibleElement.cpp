/*
 * Models an obstacle that chosen kinds of element can cross, and that loses hitpoints when they
 * do. Once on a cell, it listens for elements added there, and ElementEntered turns an arrival
 * into damage.
 */
#include "battle/grid/elements/DestructibleElement.h"

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(DestructibleElement)

GridTraversal::Cost DestructibleElement::CalculateTraversingCostInternal(CellElement& traverser, bool) {
    if (playerCanCross && traverser.Is(ElementKind::Player | ElementKind::PlayerGhost))
        return GridTraversal::DefaultCost;
    if (enemiesCanCross && traverser.Is(ElementKind::Enemy)) return DefaultCostButAvoidFire();
    return GridTraversal::ImpassableCost;
}

void DestructibleElement::OnAddedToCell() {
    DyingElement::OnAddedToCell();
    WhileInCell(&Cell::OnElementAdded, &DestructibleElement::ElementEntered);
}

void DestructibleElement::ElementEntered(Cell& cell, CellElement& walker) {
    if (&cell != MainCell() || crossSelfDamage <= 0 || !Hitpoints() || !dynamic_cast<MovingElement*>(&walker))
        return;
    // Ghosts also arrive as added elements, but must not wear the obstacle down.
    if (walker.Is(ElementKind::PlayerGhost | ElementKind::GhostEnemy)) return;
    ElementAttack wear{.damage = crossSelfDamage, .origin = &walker, .attacker = this};
    // Goes straight to the hitpoints, so the wear doesn't pass through ReceiveAttack.
    Hitpoints()->Damage(wear);
}

}  // namespace quib
