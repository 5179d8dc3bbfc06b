#pragma once

#include "battle/flow/patterns/AbstractPushEffect.h"

namespace quib {

/// Moves along a line cell by cell, and starts later the farther the line is from the attacker. Everything it
/// has found is pushed at the end.
class CE_Vorn_assist : public AbstractPushEffect {
public:
    DamageType damageType = DamageType::Regular;
    float stagger = 0;  // seconds from one cell to the next

protected:
    DamageType TypeOfDamage() const override { return damageType; }
    void MarkCell(const DistanceContext& context, glm::ivec2 place) const override;
    Routine Do(std::shared_ptr<DistanceContext> context) override;

private:
    BOOST_DESCRIBE_CLASS(CE_Vorn_assist, (AbstractPushEffect), (damageType, stagger), (), ())
};

}  // namespace quib
