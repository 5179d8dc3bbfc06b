#pragma once

#include "battle/grid/field/ElementBuff.h"
#include "battle/grid/view/AnimationPair.h"
#include "engine/events/Multicast.h"

namespace quib {

struct ElementAttack;
struct HitpointsEventArgs;

struct ShieldBuffConfig : BuffConfiguration {
    ElementBuff* AddBuff(CellElement& target) const override;

    int hitpoints = 0;         // below 0 it never breaks
    int maxHitpoints = 0;      // 0: as many as at first
    bool forwardOnly = false;  // helps only against what comes from where the element looks
    AnimationPair shieldHitAnimation;

    BOOST_DESCRIBE_CLASS(ShieldBuffConfig, (BuffConfiguration),
                         (hitpoints, maxHitpoints, forwardOnly, shieldHitAnimation), (), ())
};

/// Takes damage in place of the element, until its own hitpoints are used up.
class ShieldBuff : public ElementBuff {
public:
    const ShieldBuffConfig& Configuration() const override { return config; }

    /// The one that takes the blows for it now: its own, or that of somebody who shares its hitpoints. None if
    /// it has none, or one that never breaks.
    static ShieldBuff* Of(const CellElement& element);

    int Hitpoints() const { return hitpoints; }
    /// Within 0 and the maximum. At 0 it breaks; less than before is one use.
    void SetHitpoints(int value);
    int MaxHitpoints() const { return maxHitpoints; }
    void SetMaxHitpoints(int value);
    Multicast<ShieldBuff&, int> OnShieldHitpointsChanged;  // by how many; 0 if only the maximum changed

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
