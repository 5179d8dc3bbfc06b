#pragma once

#include "battle/flow/patterns/AbstractCellEffect.h"
#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace quib {

/// Hits everybody in its cell.
class CE_std_atck : public AbstractCellEffect {
public:
    void MarkEffect(Context& context) override;
    EffectCheckResult CheckEffect(Context& context) override;
    Routine DoEffect(std::shared_ptr<Context> context) override;
    bool SupportsCollectedDamage() const override { return true; }

    int damage = 0;
    DamageType damageType = DamageType::Regular;
    bool markAsAssist = false;       // without a number
    std::vector<Ref<Object>> atkFX;  // templates, of which a random one appears in the cell before the hit

private:
    BOOST_DESCRIBE_CLASS(CE_std_atck, (AbstractCellEffect), (damage, damageType, markAsAssist, atkFX), (), ())
};

}  // namespace quib
