#pragma once

#include "battle/grid/buffs/PlayerBuff.h"
#include "engine/events/Multicast.h"

namespace quib {

struct SpecialAttackBuffConfig : PlayerBuffConfig {
    /// A hero has at most one: adding another charges the existing buff.
    ElementBuff* AddBuff(CellElement& target) const override;

    int charge = 0;
    int maxCharge = 0;  // 0: same as `charge`

    BOOST_DESCRIBE_CLASS(SpecialAttackBuffConfig, (PlayerBuffConfig), (charge, maxCharge), (), ())
};

/// The power for the heroes' special attack.
class SpecialAttackBuff : public ElementBuff {
public:
    // These two ask about the main hero. False if he has no such buff.

    static bool IsFullCharge();
    /// Includes what he will pick up on the planned path.
    static bool IsProvisionalFullCharge();

    const SpecialAttackBuffConfig& Configuration() const override { return config; }

    int Charge() const { return charge; }
    void SetCharge(int value);
    int MaxCharge() const { return config.maxCharge > 0 ? config.maxCharge : config.charge; }
    Multicast<SpecialAttackBuff&, int> OnChargeChanged;  // the change in charge

    /// The charge of the pickups on the planned paths.
    int ProvisionalCharge() const { return provisionalCharge; }
    void SetProvisionalCharge(int value);
    /// The sum of both, clamped to the maximum.
    int CombinedCharge() const { return combinedCharge; }
    Multicast<SpecialAttackBuff&, int> OnCombinedChargeChanged;

    SpecialAttackBuffConfig config;

protected:
    void ApplyBuff() override;

private:
    static const SpecialAttackBuff* OfMainPlayer();
    void Combine();

    int charge = 0;
    int provisionalCharge = 0;
    int combinedCharge = 0;

    BOOST_DESCRIBE_CLASS(SpecialAttackBuff, (ElementBuff), (config), (), ())
};

}  // namespace quib
