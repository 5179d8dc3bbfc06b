#pragma once

#include "battle/flow/heroes/PlayerActionPattern.h"
#include "battle/grid/attacks/DamageType.h"

namespace quib {

/// An attack in two parts. In the heroes' turn Mirelle hides and Quib waves: monsters near them wake up and
/// go for him. Once they have arrived, just before they strike, she does.
///
/// Without Quib she lures them to herself.
class MirelleActionPattern : public PlayerActionPattern {
public:
    void MarkAttack(ActionPattern::Context& attack) override;
    void MarkCells(ActionPattern::Context& attack) const override;
    /// Carries out the first part.
    Routine DoTurn(std::shared_ptr<ActionPattern::Context> attack) override;
    bool ActsBeforeEnemyAttacks() const override { return true; }
    Routine OnBeforeEnemyAttacks(std::shared_ptr<ActionPattern::Context> attack) override;

    int alertDistance = 0;  // in steps
    int alertDamage = 0;    // to everybody within that distance of the lure
    DamageType alertDamageType = DamageType::Regular;
    float attackZoomTo = -1;  // during the strike, half the visible height; negative: no change
    float attackZoomDuration = 0;

    // Quib's effects are for joint attacks.
    AnimationEffect quibPrepareEffect;
    AnimationEffect ownPrepareEffect;
    AnimationPair quibPrepareIdle;  // until the strike
    AnimationPair ownPrepareIdle;

private:
    MovingElement& Lure(MovingElement& attacker) const;
    MovingElement& Hidden(MovingElement& attacker) const;
    void MarkWhatOpens(ActionPattern::Context& attack) const;

    BOOST_DESCRIBE_CLASS(MirelleActionPattern, (PlayerActionPattern),
                         (alertDistance, alertDamage, alertDamageType, attackZoomTo, attackZoomDuration,
                          quibPrepareEffect, ownPrepareEffect, quibPrepareIdle, ownPrepareIdle),
                         (), ())
};

}  // namespace quib
