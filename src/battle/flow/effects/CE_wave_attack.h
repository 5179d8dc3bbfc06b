#pragma once

#include "battle/flow/patterns/TypedCellEffect.h"
#include "presentation/effects/Effect.h"

namespace quib {

/// Rolls along a line, and stops before what is in its way.
class CE_wave_attack : public TypedCellEffect<AbstractCellEffect::DistanceContext> {
public:
    int damage = 0;
    DamageType damageType = DamageType::Regular;
    float waveCellDelay = 0;  // seconds from one cell to the next
    Effect cellEffect;        // in each cell

protected:
    void Mark(DistanceContext& context) override;
    EffectCheckResult Check(DistanceContext& context) override;
    Routine Do(std::shared_ptr<DistanceContext> context) override;

private:
    /// Notes how far it reaches, and says whom it finds. Whoever stops it is among them.
    BlockResult Aim(DistanceContext& context) const;

    BOOST_DESCRIBE_CLASS(CE_wave_attack, (TypedCellEffect<AbstractCellEffect::DistanceContext>),
                         (damage, damageType, waveCellDelay, cellEffect), (), ())
};

}  // namespace quib
