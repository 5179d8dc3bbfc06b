/*
 * Filters attacks before the base class handles them: Ignite passes with its damage set to 0, Burn
 * passes unchanged, others are ignored.
 */
#include "battle/grid/elements/BurnDamageOnlyElement.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(BurnDamageOnlyElement)

DamageResult BurnDamageOnlyElement::ReceiveAttack(ElementAttack attack) {
    if (HasAny(attack.damageType, DamageType::Ignite))
        attack.damage = 0;
    else if (!HasAny(attack.damageType, DamageType::Burn))
        return DamageResult::Ignored;
    return CellElement::ReceiveAttack(attack);
}

}  // namespace quib
