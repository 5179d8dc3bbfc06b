/*
 * Hurts a hero who enters its cell and then holds the hero up. OnAddedToCell listens to two events
 * of the cell: the first leads to the effect and the damage, the later one to the pause. Heroes
 * already standing there when the goo appears take the damage, too, but without the pause.
 */
#include "battle/enemies/goo/GooElement.h"

#include "battle/flow/Battleground.h"
#include "battle/grid/field/Grid.h"
#include "core/routines/Waiter.h"
#include "engine/data/Describe.h"
#include "game/achievements/AchievementManager.h"

namespace quib {

REGISTER_COMPONENT(GooElement)

bool GooElement::CanTraverseCell(Cell& cell, bool willStopInCell) {
    for (const Ref<CellElement>& element : cell.Elements())
        if (element->Is(ElementKind::Goo)) return false;
    return CleanableElement::CanTraverseCell(cell, willStopInCell);
}

/// Paths of heroes avoid it, but the player may lead them through.
GridTraversal::Cost GooElement::CalculateTraversingCostInternal(CellElement& traverser, bool) {
    // With a traversalCost of 2, a hero still pays 2 steps for the cell, while the value used to
    // find paths becomes that of an impassable one.
    GridTraversal::Cost cost{.step = traversalCost, .pathfinding = float(traversalCost)};
    if (traverser.Is(ElementKind::Player)) cost.pathfinding = GridTraversal::ImpassableCost.pathfinding;
    return cost;
}

DamageResult GooElement::ReceiveAttack(ElementAttack attack) {
    // A disabled cell counts as a hole, and goo in it can't be hit. Goo without a cell leaves the
    // answer to the base class.
    const bool isInHole = MainCell() && !MainCell()->enabled;
    return isInHole ? DamageResult::Ignored : CleanableElement::ReceiveAttack(attack);
}

void GooElement::OnStruck(const ElementAttack& attack, DamageResult result) {
    CleanableElement::OnStruck(attack, result);
    const Ref<CellElement> cleaner = attack.OriginOrAttacker();
    auto* achievements = Battleground::Achievements();
    if (achievements && HasDied(result) && cleaner && cleaner->Is(ElementKind::Player))
        achievements->Achieved(AchievementManager::AID_CLEAN_100_GOO, AchievementManager::progressive);
}

void GooElement::OnAddedToCell() {
    CleanableElement::OnAddedToCell();
    WhileInCell(&Cell::OnElementAdded, &GooElement::ElementEntered);
    WhileInCell(&Cell::OnAfterElementAdded, &GooElement::HoldUp);
    Cell& cell = *MainCell();
    // Goes through a copy and checks each reference, since the damage may remove elements from the
    // cell during the loop.
    for (const Ref<CellElement>& element : EnumeratePooledCopy(cell.Elements()))
        if (element) ElementEntered(cell, *element);
}

void GooElement::ElementEntered(Cell& cell, CellElement& element) {
    if (!element.Is(ElementKind::Player)) return;
    if (crossFX) cell.HomeGrid().InstantiateInCell(*crossFX, cell.coords);
    element.ReceiveAttack(
        {.damage = traversalDamage, .damageType = traversalDamageType, .origin = this, .attacker = this});
}

Routine GooElement::HoldUp(Ref<Cell>, Ref<CellElement> element) {
    // An element that is gone by now, one that isn't a hero, or a wait of 0 gives an empty
    // routine, which holds nobody up.
    return element && element->Is(ElementKind::Player) && attackeeWaitTime > 0
               ? Waiter::WaitCoroutine(attackeeWaitTime)
               : Routine();
}

}  // namespace quib
