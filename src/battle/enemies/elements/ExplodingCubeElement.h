#pragma once

#include "battle/grid/elements/MovingElement.h"

namespace quib {

/// A cube with a fuse. It marks what it will blast, and goes off in the monsters' next turn. Pushed into a
/// boss it goes off at once.
class ExplodingCubeElement : public MovingElement {
public:
    int EnemyTurnPriority() const override { return enemyTurnPriority * 101; }
    bool WillAttackPlayer() const override { return remainingTurns == 0; }
    Routine EnemyTurn() override { return Explode(this); }
    DamageResult ApplyBumpDamage(CellElement& pusher, CellElement& target, int bumpDamage,
                                 DamageType bumpDamageType) override;
    bool CanTraverseDisabledCells() const override { return pushThroughDisabledCells; }

    bool pushThroughDisabledCells = false;
    int explosionTurns = 0;
    int explosionRange = 1;  // in steps
    int explosionDamage = 0;
    DamageType explosionDamageType = DamageType::Regular;
    int enemyTurnPriority = 0;
    Effect explosionEffect;
    std::vector<AnimationPair> countdown;  // idle clips by remaining turns, starting with 0

protected:
    void OnEnabled() override;
    void OnAddedToGrid() override;
    void OnAddedToCell() override;
    void OnWillRemoveFromCell() override;

private:
    void PhaseChanged(Phase from, Phase to);
    void QueueForTurn();
    void ShowFuse();
    void MarkExplosion();  // always with the look of a regular blow
    Routine Explode(Ref<CellElement> origin);

    int remainingTurns = 0;  // below 0 it has gone off

    BOOST_DESCRIBE_CLASS(ExplodingCubeElement, (MovingElement),
                         (pushThroughDisabledCells, explosionTurns, explosionRange, explosionDamage,
                          explosionDamageType, enemyTurnPriority, explosionEffect, countdown),
                         (), ())
};

}  // namespace quib
