#pragma once

#include "battle/flow/patterns/AbstractCellEffect.h"
#include "presentation/effects/Effect.h"

namespace quib {

/// Goes through everybody who doesn't block it, and loses strength with each.
class CE_piercing_attack : public AbstractCellEffect {
public:
    void MarkEffect(Context& context) override;
    EffectCheckResult CheckEffect(Context& context) override;
    Routine DoEffect(std::shared_ptr<Context> context) override;
    bool IsDirectional() const override { return true; }
    bool SupportsCollectedDamage() const override { return true; }

    int damage = 0;
    int reduceDamagePerHit = 0;
    DamageType damageType = DamageType::Regular;
    Effect hitEffect;  // in each cell

private:
    class Flight;

    BOOST_DESCRIBE_CLASS(CE_piercing_attack, (AbstractCellEffect),
                         (damage, reduceDamagePerHit, damageType, hitEffect), (), ())
};

}  // namespace quib
