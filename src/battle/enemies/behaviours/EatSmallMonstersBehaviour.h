#pragma once

#include "battle/enemies/elements/EnemyBehaviour.h"

namespace quib {

/// When it is weak, it eats minions.
class EatSmallMonstersBehaviour : public EnemyBehaviour {
public:
    bool Use(EnemyElement& element, const EnemyProfile& profile, EnemyPatternContext& context) override;
    Routine DoTurn(Ref<EnemyElement> element, EnemyPatternContext context) override;

    int maxHitpoints = 0;   // with more it isn't hungry
    int maxDistance = 0;    // to its prey, in cells
    int healHitpoints = 0;  // for each one

private:
    BOOST_DESCRIBE_CLASS(EatSmallMonstersBehaviour, (EnemyBehaviour),
                         (maxHitpoints, maxDistance, healHitpoints), (), ())
};

}  // namespace quib
