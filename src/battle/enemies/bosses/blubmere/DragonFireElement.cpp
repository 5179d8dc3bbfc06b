/*
 * Burns whoever stands in its cell when it is placed and whoever enters later, and counts hazards
 * phases until it goes out. Burning out and being put out both end in Quench, which takes the fire
 * off the grid before its last animation plays.
 */
#include "battle/enemies/bosses/blubmere/DragonFireElement.h"

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/modules/AnimationModule.h"
#include "core/objects/ObjectExtensions.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(DragonFireElement)

void DragonFireElement::OnEnabled() {
    CellElement::OnEnabled();
    if (GridBattle* battle = GridBattle::Main())
        WhileEnabled(battle->OnPhaseChanged, &DragonFireElement::PhaseChanged);
}

void DragonFireElement::OnAddedToCell() {
    CellElement::OnAddedToCell();
    WhileInCell(&Cell::OnElementAdded, &DragonFireElement::ElementEntered);
    burningFor = 0;
    if (Animation()) Animation()->PlayAnimation(AnimationType::Spawn);
    // Walks over a copy because an attack can change the cell's list, and checks MainCell each
    // time because the fire itself may be gone by then.
    for (const Ref<CellElement>& element : EnumeratePooledCopy(MainCell()->Elements()))
        if (element && MainCell()) Burn(*element);
}

void DragonFireElement::Burn(CellElement& element) {
    element.ReceiveAttack({.damage = damage, .damageType = damageType, .origin = this, .attacker = this});
}

void DragonFireElement::PhaseChanged(Phase, Phase to) {
    // With burnTurns 2, the first hazards phase counts to 1 and the second quenches; a Refresh in
    // between starts again from 0.
    if (to == Phase::Hazards && MainCell() && ++burningFor >= burnTurns) Quench();
}

void DragonFireElement::Quench() {
    if (!MainCell()) return;
    // Leaving the cell first makes a second Quench return at once, so GoOut isn't started twice.
    MainCell()->RemoveElement(*this);
    Start(GoOut());
}

/// Only for show: it no longer burns anybody.
Routine DragonFireElement::GoOut() {
    if (Animation()) {
        Animation()->PlayAnimation(AnimationType::Death, true);
        co_await Wait::ForSeconds(Animation()->animations.death.Length());
    }
    DestroyWithWarning(Owner());
}

DamageResult DragonFireElement::ReceiveAttack(ElementAttack attack) {
    if ((attack.damageType & quenchWith) != quenchWith) return DamageResult::Ignored;
    // A probe learns that the fire would die but leaves it burning.
    if (!attack.isProbe) Quench();
    return DamageResult::Died;
}

/// Paths avoid it, but walking through it is allowed.
GridTraversal::Cost DragonFireElement::CalculateTraversingCostInternal(CellElement& traverser,
                                                                       bool willStopInCell) {
    if (!dynamic_cast<MovingElement*>(&traverser))
        return CellElement::CalculateTraversingCostInternal(traverser, willStopInCell);
    GridTraversal::Cost cost = GridTraversal::DefaultCost;
    cost.pathfinding = GridTraversal::ImpassableCost.pathfinding;
    return cost;
}

}  // namespace quib
