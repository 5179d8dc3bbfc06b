#pragma once

#include "battle/grid/field/ElementBuff.h"
#include "battle/grid/view/AnimationPair.h"
#include "engine/events/Multicast.h"

namespace quib {

struct ElementAttack;
struct HitpointsEventArgs;

struct ShieldBuffConfig : BuffConfiguration {
    ElementBuff* AddBuff(CellElement& target) const override;

    int hitpoints = 0;         // negative: unbreakable
    int maxHitpoints = 0;      // 0: same as `hitpoints`
    bool forwardOnly = false;  // blocks only attacks from the direction the element faces
    AnimationPair shieldHitAnimation;

    BOOST_DESCRIBE_CLASS(ShieldBuffConfig, (BuffConfiguration),
                         (hitpoints, maxHitpoints, forwardOnly, shieldHitAnimation), (), ())
};

/// Takes damage in place of the element until the shield's own hitpoints are used up.
class ShieldBuff : public ElementBuff {
public:
    const ShieldBuffConfig& Configuration() const override { return config; }

    /// The breakable shield that currently protects the element: its own, or that of somebody who shares its
    /// hitpoints. Null if there is none.
    static ShieldBuff* Of(const CellElement& element);

    int Hitpoints() const { return hitpoints; }
    /// Clamps to the maximum. The shield breaks at 0; any other loss counts as one use.
    void SetHitpoints(int value);
    int MaxHitpoints() const { return maxHitpoints; }
    void SetMaxHitpoints(int value);
    Multicast<ShieldBuff&, int> OnShieldHitpointsChanged;  // the change; 0 if only the maximum changed

    const AnimationPair* HitAnimation() const override { return &config.shieldHitAnimation; }

    ShieldBuffConfig config;

protected:
    void ApplyBuff() override;

private:
    void HitpointsWillChange(HitpointsEventArgs& change);
    bool Holds(const ElementAttack& attack) const;

    int hitpoints = 0;
    int maxHitpoints = 0;

    BOOST_DESCRIBE_CLASS(ShieldBuff, (ElementBuff), (config), (), ())
};

}  // namespace quib
