#pragma once

#include "battle/flow/patterns/AbstractPushEffect.h"
#include "engine/objects/Object.h"

namespace quib {

/// Pushes everything on a line away from the attacker.
class CE_push_atck : public AbstractPushEffect {
public:
    DamageType unpushableDamageType = DamageType::Regular;
    /// Templates. For each cell that is reached, a random one appears in the first cell.
    std::vector<Ref<Object>> atkFX;

protected:
    DamageType TypeOfDamage() const override { return unpushableDamageType; }
    bool PushesHeroes() const override { return true; }
    void MarkCell(const DistanceContext& context, glm::ivec2 place) const override;
    Routine Do(std::shared_ptr<DistanceContext> context) override;

private:
    BOOST_DESCRIBE_CLASS(CE_push_atck, (AbstractPushEffect), (unpushableDamageType, atkFX), (), ())
};

}  // namespace quib
