#pragma once

#include "battle/enemies/elements/EnemyBehaviour.h"
#include "battle/grid/traversal/RangedAttack.h"

namespace quib {

/// Goes for the nearest hero, and attacks him if it gets there. One that can't walk attacks whom it can
/// reach.
class AttackPlayerBehaviour : public EnemyBehaviour {
public:
    bool Use(EnemyElement& element, const EnemyProfile& profile, EnemyPatternContext& context) override;

private:
    static bool FindPath(EnemyElement& element, const GridTraversal::RangedAttack& range,
                         EnemyPatternContext& context);
    static bool FindTarget(EnemyElement& element, const GridTraversal::RangedAttack& range,
                           EnemyPatternContext& context);

    BOOST_DESCRIBE_CLASS(AttackPlayerBehaviour, (EnemyBehaviour), (), (), ())
};

}  // namespace quib
