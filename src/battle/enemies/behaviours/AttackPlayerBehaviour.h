#pragma once

#include "battle/enemies/behaviours/EnemyBehaviour.h"
#include "battle/grid/traversal/RangedAttack.h"

namespace quib {

/// Goes for the nearest hero, and attacks him if it gets there. One that can't walk attacks whom it can
/// reach.
class AttackPlayerBehaviour : public EnemyBehaviour {
public:
    bool Use(EnemyElement& element, const EnemyProfile& profile, EnemyPlan& plan) override;

private:
    static bool FindTargetInRange(EnemyElement& element, const GridTraversal::RangedAttack& range,
                                  EnemyPlan& plan);

    BOOST_DESCRIBE_CLASS(AttackPlayerBehaviour, (EnemyBehaviour), (), (), ())
};

/// Strikes near a hero from afar. It always wants the turn, so it comes last in a profile.
class ArtilleryBehaviour : public EnemyBehaviour {
public:
    bool Use(EnemyElement& element, const EnemyProfile& profile, EnemyPlan& plan) override;

    int randomTargetOffset = 0;  // how far it may miss; it also aims that much farther

private:
    BOOST_DESCRIBE_CLASS(ArtilleryBehaviour, (EnemyBehaviour), (randomTargetOffset), (), ())
};

}  // namespace quib
