#pragma once

#include "battle/enemies/elements/EnemyBehaviour.h"
#include "battle/grid/traversal/RangedAttack.h"

namespace quib {

/// Walks to the nearest hero and attacks on arrival. A monster that can't walk attacks whoever is in range.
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
