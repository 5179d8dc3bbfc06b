/*
 * Counts down enemy turns once the egg is awake, then puts the hatchling into its cell and
 * destroys the egg. Alerted starts the count, QueueForTurn asks for a turn in each round that
 * finds the egg awake, and EnemyTurn lowers the count or hatches.
 */
#include "battle/enemies/spawners/EggElement.h"

#include "battle/enemies/elements/EnemyElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/sleep/EnemyProximityDetectionModule.h"
#include "core/objects/ObjectExtensions.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(EggElement)

void EggElement::OnEnabled() {
    DyingElement::OnEnabled();
    if (GridBattle* battle = GridBattle::Main())
        WhileEnabled(battle->OnEnemyQueueTurn, &EggElement::QueueForTurn);
    if (Proximity()) WhileEnabled(Proximity()->OnAlerted, &EggElement::Alerted);
}

void EggElement::OnAddToFirstCell() {
    DyingElement::OnAddToFirstCell();
    if (Proximity() && Proximity()->IsAlerted()) Alerted();  // it starts awake
}

bool EggElement::WillAttackPlayer() const {
    return Proximity() && Proximity()->IsAlerted();
}

void EggElement::Alerted() {
    remainingTurns = turnsToHatch;
    if (Animation()) Animation()->PlayAnimation(AnimationType::Idle, true, idleAnimSpeedup);
}

void EggElement::QueueForTurn() {
    // An egg without a proximity module counts as awake.
    if (MainCell() && (!Proximity() || Proximity()->IsAlerted())) Battle().QueueForEnemyTurn(*this);
}

Routine EggElement::EnemyTurn() {
    // The test uses the value before it is lowered. With turnsToHatch at 2, two turns pass and the
    // egg hatches on the third.
    if (remainingTurns-- > 0) return {};
    Cell& cell = *MainCell();
    if (hatchling) cell.AddElement(cell.HomeGrid().InstantiateElement(*hatchling, cell.coords));
    if (hatchingFX) cell.HomeGrid().InstantiateInCell(*hatchingFX, cell.coords);
    DestroyWithWarning(Owner());
    return {};
}

DamageResult EggElement::ReceiveAttack(ElementAttack attack) {
    // An attack that the friendly fire check ignores ends here and doesn't reach the base class.
    const DamageResult result = EnemyElement::HandleFriendlyFire(attack, friendlyFireLight);
    return WasIgnored(result) ? result : DyingElement::ReceiveAttack(attack);
}

}  // namespace quib
