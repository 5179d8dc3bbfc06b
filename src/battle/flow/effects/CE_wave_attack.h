#pragma once

#include "battle/flow/patterns/LineEffect.h"
#include "presentation/effects/Effect.h"

namespace quib {

/// Rolls along a line, and stops in front of whatever blocks it.
class CE_wave_attack : public LineEffect {
public:
    int damage = 0;
    DamageType damageType = DamageType::Regular;
    float waveCellDelay = 0;  // seconds from one cell to the next
    Effect cellEffect;        // in each cell

protected:
    /// A target that stops the wave counts as found, too.
    BlockResult Aim(DistanceContext& context) const override;
    void MarkCell(const DistanceContext& context, glm::ivec2 place) const override;
    Routine Do(std::shared_ptr<DistanceContext> context) override;

private:
    BOOST_DESCRIBE_CLASS(CE_wave_attack, (LineEffect), (damage, damageType, waveCellDelay, cellEffect), (),
                         ())
};

}  // namespace quib
