#pragma once

#include "battle/flow/attacks/CellEffect.h"
#include "battle/flow/attacks/LineProbe.h"

namespace quib {

/// Hits a line: with all its force at the end, and in passing what stands before that.
class DirectionalAttack : public CellEffectOf<LineCell> {
public:
    int damage = 0;
    int grazingDamage = 0;
    DamageType damageType = DamageType::Regular;
    bool stopAtLastTarget = true;  // also if that is what blocks the line
    Effect hitEffect;              // in the last cell
    Effect grazingEffect;          // in the others

protected:
    void Mark(LineCell& cell) override;
    Outcome CheckCell(LineCell& cell) override;
    Routine Do(std::shared_ptr<LineCell> cell) override;

private:
    /// Notes how far it reaches, and says whom it finds.
    BlockResult Aim(LineCell& cell) const;

    BOOST_DESCRIBE_CLASS(DirectionalAttack, (CellEffectOf<LineCell>),
                         (damage, grazingDamage, damageType, stopAtLastTarget, hitEffect, grazingEffect), (),
                         ())
};

}  // namespace quib
