#pragma once

#include "battle/flow/patterns/AbstractCellEffect.h"
#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace quib {

/// Sweeps a line cell by cell, cleaning and stunning whatever is there.
class CE_princess_assist : public AbstractCellEffect {
public:
    void MarkEffect(Context& context) override;
    EffectCheckResult CheckEffect(Context& context) override;
    Routine DoEffect(std::shared_ptr<Context> context) override;
    bool IsDirectional() const override { return true; }

    int damage = 0;
    DamageType damageType = DamageType::Clean | DamageType::Stun;
    float stagger = 0;  // seconds from one cell to the next
    /// Templates. For each cell that is swept, a random one appears in the first cell.
    std::vector<Ref<Object>> atkFX;

private:
    BOOST_DESCRIBE_CLASS(CE_princess_assist, (AbstractCellEffect), (damage, damageType, stagger, atkFX), (),
                         ())
};

}  // namespace quib
