/*
 * Ignores attacks whose damage type lacks Boss and hands the others to CellElement.
 */
#pragma once

#include "battle/grid/field/CellElement.h"

namespace quib {

/// Only the boss's own attacks break it.
class BossDamageOnlyElement : public CellElement {
public:
    DamageResult ReceiveAttack(ElementAttack attack) override {
        // One flag is enough, so a mixed type containing Boss passes too.
        return HasAny(attack.damageType, DamageType::Boss) ? CellElement::ReceiveAttack(attack)
                                                           : DamageResult::Ignored;
    }

private:
    BOOST_DESCRIBE_CLASS(BossDamageOnlyElement, (CellElement), (), (), ())
};

}  // namespace quib
