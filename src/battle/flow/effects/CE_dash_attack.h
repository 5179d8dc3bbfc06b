#pragma once

#include <vector>

#include "battle/flow/patterns/TypedCellEffect.h"
#include "engine/objects/Object.h"
#include "presentation/effects/Effect.h"

namespace quib {

struct DashContext : AbstractCellEffect::DistanceContext {
    bool hadTarget = false;  // when the attack was marked
};

/// The attacker runs along a line, strikes all on it, collects pickups, and stays in the last free cell.
class CE_dash_attack : public TypedCellEffect<DashContext> {
public:
    bool IsDirectional() const override { return true; }
    bool SupportsCollectedDamage() const override { return true; }

    int damage = 0;
    DamageType damageType = DamageType::Regular;
    int returnCellDamage = 0;  // in the cell where he stays
    DamageType returnCellDamageType = DamageType::Regular;
    float dashSpeed = 0;               // in units per second
    bool executeIfTargetLost = false;  // he runs even if his target has disappeared in the meantime
    std::vector<Ref<Object>> atkFX;    // templates, of which each cell shows a random one
    Effect hitEffect;                  // in each cell with a target

protected:
    void Mark(DashContext& context) override;
    EffectCheckResult Check(DashContext& context) override;
    Routine Do(std::shared_ptr<DashContext> context) override;

private:
    /// Stores how far he gets, and returns what he meets.
    BlockResult Aim(DashContext& context, int farthest) const;
    Cell& LandingCell(const DashContext& context) const;

    BOOST_DESCRIBE_CLASS(CE_dash_attack, (TypedCellEffect<DashContext>),
                         (damage, damageType, returnCellDamage, returnCellDamageType, dashSpeed,
                          executeIfTargetLost, atkFX, hitEffect),
                         (), ())
};

}  // namespace quib
