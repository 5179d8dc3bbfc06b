#pragma once

#include "battle/flow/heroes/PlayerActionPattern.h"
#include "battle/grid/attacks/DamageType.h"

namespace quib {

/// An attack in two parts. In the heroes' turn Mirelle hides and Quib waves: monsters near them wake and go
/// for him. When they have come, just before they strike, she does.
///
/// Alone she draws them to herself.
class MirelleActionPattern : public PlayerActionPattern {
public:
    void MarkAttack(ActionPattern::Context& attack) override;
    void MarkCells(ActionPattern::Context& attack) const override;
    /// The first part.
    Routine DoTurn(std::shared_ptr<ActionPattern::Context> attack) override;
    bool ActsBeforeEnemyAttacks() const override { return true; }
    Routine OnBeforeEnemyAttacks(std::shared_ptr<ActionPattern::Context> attack) override;

    int alertDistance = 0;  // in steps
    int alertDamage = 0;    // to all so near the lure
    DamageType alertDamageType = DamageType::Regular;
    float attackZoomTo = -1;  // for the strike, half the visible height; below 0 it stays
    float attackZoomDuration = 0;

    // Quib's are for combinations.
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
