#pragma once

#include <vector>

#include "battle/flow/patterns/TypedCellEffect.h"
#include "battle/grid/modules/AnimationEffect.h"

namespace quib {

struct TargetsContext : AbstractCellEffect::Context {
    std::vector<Ref<CellElement>> targets;  // everybody in the area when the attack begins
};

/// The attacker darts to the targets in an area one after another, in random order, and back. On the grid he
/// stays in his cell.
class CE_target_atck : public TypedCellEffect<TargetsContext> {
public:
    bool IsArea() const override { return true; }

    int damage = 0;
    DamageType damageType = DamageType::Regular;
    int maxTargets = 5;                  // 0: no limit
    float moveSpeed = 30;                // in cells per second; 0: he strikes without moving
    bool alwaysUseZendriPlayer = false;  // the guest hero does it, whoever attacks
    bool ignoreCubes = false;
    bool disfavorMinions = true;  // minions come last
    AnimationEffect impactEffect;
    AnimationPair attackIdle;
    int splashDamage = 0;
    DamageType splashDamageType = DamageType::Regular;
    std::vector<glm::ivec2> splashOffsets;  // relative to the target, without rotation

protected:
    void Mark(TargetsContext& context) override;
    EffectCheckResult Check(TargetsContext& context) override;
    Routine Do(std::shared_ptr<TargetsContext> context) override;

private:
    /// In the order in which they will be struck.
    std::vector<Ref<CellElement>> ChooseTargets(const TargetsContext& context) const;
    Routine Strike(std::shared_ptr<TargetsContext> context, Ref<MovingElement> mover, glm::ivec2 place);

    BOOST_DESCRIBE_CLASS(CE_target_atck, (TypedCellEffect<TargetsContext>),
                         (damage, damageType, maxTargets, moveSpeed, alwaysUseZendriPlayer, ignoreCubes,
                          disfavorMinions, impactEffect, attackIdle, splashDamage, splashDamageType,
                          splashOffsets),
                         (), ())
};

}  // namespace quib
