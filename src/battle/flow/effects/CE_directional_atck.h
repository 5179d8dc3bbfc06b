#pragma once

#include "battle/flow/patterns/LineEffect.h"
#include "battle/grid/rendering/GridDropEffect.h"  // for BOOST_DESCRIBE_CLASS
#include "presentation/effects/Effect.h"

namespace quib {

/// Hits a line: the last cell with full force, the others only in passing.
class CE_directional_atck : public LineEffect {
public:
    int damage = 0;
    int grazingDamage = 0;
    DamageType damageType = DamageType::Regular;
    bool stopAtLastTarget = true;  // even if that one blocks the line
    Effect hitEffect;              // in the last cell
    Effect grazingEffect;          // in the others
    Ref<GridDropEffect> missile;   // a template; has to land first

protected:
    BlockResult Aim(DistanceContext& context) const override;
    void MarkCell(const DistanceContext& context, glm::ivec2 place) const override;
    Routine Do(std::shared_ptr<DistanceContext> context) override;

private:
    Routine Throw(const DistanceContext& context) const;

    BOOST_DESCRIBE_CLASS(CE_directional_atck, (LineEffect),
                         (damage, grazingDamage, damageType, stopAtLastTarget, hitEffect, grazingEffect,
                          missile),
                         (), ())
};

}  // namespace quib
