#pragma once

#include <vector>

#include "battle/flow/patterns/TypedCellEffect.h"
#include "engine/objects/Object.h"
#include "presentation/effects/Effect.h"

namespace quib {

struct DashContext : AbstractCellEffect::DistanceContext {
    bool hadTarget = false;  // when it was marked
};

/// The attacker runs along a line, strikes all on his way, takes what he can use, and stays in the last cell
/// that is free.
class CE_dash_attack : public TypedCellEffect<DashContext> {
public:
    bool SupportsCollectedDamage() const override { return true; }

    int damage = 0;
    DamageType damageType = DamageType::Regular;
    int returnCellDamage = 0;  // where he stays
    DamageType returnCellDamageType = DamageType::Regular;
    float dashSpeed = 0;               // in units per second
    bool executeIfTargetLost = false;  // he runs even if the one he was after has gone meanwhile
    std::vector<Ref<Object>> atkFX;    // one of them, by chance, shows in each cell
    Effect hitEffect;                  // where he hits a target

protected:
    void Mark(DashContext& context) override;
    EffectCheckResult Check(DashContext& context) override;
    Routine Do(std::shared_ptr<DashContext> context) override;

private:
    /// Notes how far he comes, and says what he meets.
    BlockResult Aim(DashContext& context, int farthest) const;
    Cell& LandingCell(const DashContext& context) const;

    BOOST_DESCRIBE_CLASS(CE_dash_attack, (TypedCellEffect<DashContext>),
                         (damage, damageType, returnCellDamage, returnCellDamageType, dashSpeed,
                          executeIfTargetLost, atkFX, hitEffect),
                         (), ())
};

}  // namespace quib
