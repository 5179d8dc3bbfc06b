/*
 * Lets cleaning attacks through to the dying logic and ignores the rest, while offering itself as
 * a secondary target to Clean attacks.
 */
#include "battle/grid/elements/CleanableElement.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(CleanableElement)

Blocking CleanableElement::BlockingForElement(CellElement& element, DamageType damageType) {
    return HasAny(damageType, DamageType::Clean) ? Blocking::SubTarget
                                                 : DyingElement::BlockingForElement(element, damageType);
}

DamageResult CleanableElement::ReceiveAttack(ElementAttack attack) {
    if (!HasAny(attack.damageType, DamageType::Clean | DamageType::CleanOnly)) return DamageResult::Ignored;
    // Replaces CleanOnly with Clean, so the base class sees one cleaning flag for both.
    attack.damageType = (attack.damageType & ~DamageType::CleanOnly) | DamageType::Clean;
    return DyingElement::ReceiveAttack(attack);
}

}  // namespace quib
