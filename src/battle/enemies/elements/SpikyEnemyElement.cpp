/*
 * Strikes back at the attacker when a dash hits this monster and leaves it alive.
 */
#include "battle/enemies/elements/SpikyEnemyElement.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(SpikyEnemyElement)

void SpikyEnemyElement::OnStruck(const ElementAttack& attack, DamageResult result) {
    EnemyElement::OnStruck(attack, result);
    // A dashThroughDamage of 0 or less turns the counterblow off.
    if (HasDied(result) || dashThroughDamage <= 0 || !HasAny(attack.damageType, DamageType::Dash)) return;
    if (const Ref<CellElement> dasher = attack.attacker)
        dasher->ReceiveAttack({.damage = dashThroughDamage, .origin = this, .attacker = this});
}

}  // namespace quib
