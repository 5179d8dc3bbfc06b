#pragma once

#include <vector>

#include "battle/flow/patterns/TypedCellEffect.h"
#include "battle/grid/modules/AnimationEffect.h"

namespace quib {

struct TargetsContext : AbstractCellEffect::Context {
    std::vector<Ref<CellElement>> targets;  // all who are there when it begins
};

/// The attacker darts to one after another of those in an area, in any order, and back. He is only seen
/// there: on the grid he stays in his cell.
class CE_target_atck : public TypedCellEffect<TargetsContext> {
public:
    int damage = 0;
    DamageType damageType = DamageType::Regular;
    int maxTargets = 5;                  // 0: all
    float moveSpeed = 30;                // in cells per second; 0: he strikes from where he is
    bool alwaysUseZendriPlayer = false;  // of two heroes the guest does it, whoever attacks
    bool ignoreCubes = false;
    bool disfavorMinions = true;  // the others come first
    AnimationEffect impactEffect;
    AnimationPair attackIdle;
    int splashDamage = 0;
    DamageType splashDamageType = DamageType::Regular;
    std::vector<glm::ivec2> splashOffsets;  // from the target, however he looks

protected:
    void Mark(TargetsContext& context) override;
    EffectCheckResult Check(TargetsContext& context) override;
    Routine Do(std::shared_ptr<TargetsContext> context) override;

private:
    /// In the order in which he strikes them.
    std::vector<Ref<CellElement>> ChooseTargets(const TargetsContext& context) const;
    Routine Strike(std::shared_ptr<TargetsContext> context, Ref<MovingElement> mover, glm::ivec2 place);

    BOOST_DESCRIBE_CLASS(CE_target_atck, (TypedCellEffect<TargetsContext>),
                         (damage, damageType, maxTargets, moveSpeed, alwaysUseZendriPlayer, ignoreCubes,
                          disfavorMinions, impactEffect, attackIdle, splashDamage, splashDamageType,
                          splashOffsets),
                         (), ())
};

}  // namespace quib
