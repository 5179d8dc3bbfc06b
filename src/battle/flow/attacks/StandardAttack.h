#pragma once

#include "battle/flow/attacks/CellEffect.h"

namespace quib {

/// Hits all in its cell.
class StandardAttack : public CellEffect {
public:
    void MarkEffect(AttackCell& cell) override;
    Outcome CheckEffect(AttackCell& cell) override;
    Routine DoEffect(std::shared_ptr<AttackCell> cell) override;
    bool SupportsCollectedDamage() const override { return true; }

    int damage = 0;
    DamageType damageType = DamageType::Regular;
    bool markAsAssist = false;       // without a number
    std::vector<Ref<Object>> atkFX;  // templates of which one, by chance, shows in the cell before the hit

private:
    BOOST_DESCRIBE_CLASS(StandardAttack, (CellEffect), (damage, damageType, markAsAssist, atkFX), (), ())
};

}  // namespace quib
