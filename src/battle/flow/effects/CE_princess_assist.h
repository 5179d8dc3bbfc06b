#pragma once

#include "battle/flow/patterns/AbstractCellEffect.h"
#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace quib {

/// Sweeps a line, cell by cell: what stands there is clean and stunned.
class CE_princess_assist : public AbstractCellEffect {
public:
    void MarkEffect(Context& context) override;
    EffectCheckResult CheckEffect(Context& context) override;
    Routine DoEffect(std::shared_ptr<Context> context) override;

    int damage = 0;
    DamageType damageType = DamageType::Clean | DamageType::Stun;
    float stagger = 0;  // seconds from one cell to the next
    std::vector<Ref<Object>>
        atkFX;  // one of them, by chance, shows in its first cell for each that it strikes

private:
    BOOST_DESCRIBE_CLASS(CE_princess_assist, (AbstractCellEffect), (damage, damageType, stagger, atkFX), (),
                         ())
};

}  // namespace quib
