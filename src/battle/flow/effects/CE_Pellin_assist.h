#pragma once

#include "battle/flow/patterns/AbstractPushEffect.h"

namespace quib {

/// Pushes everything on a whole line at once, even behind obstacles. Marks only the cells before those.
class CE_Pellin_assist : public AbstractPushEffect {
public:
    DamageType damageType = DamageType::Regular;

protected:
    DamageType TypeOfDamage() const override { return damageType; }
    void MarkCell(const DistanceContext& context, glm::ivec2 place) const override;
    Routine Do(std::shared_ptr<DistanceContext> context) override;

private:
    BOOST_DESCRIBE_CLASS(CE_Pellin_assist, (AbstractPushEffect), (damageType), (), ())
};

}  // namespace quib
