#pragma once

#include "battle/enemies/elements/EnemyBehaviour.h"

namespace quib {

/// Eats minions when its hitpoints are low.
class EatSmallMonstersBehaviour : public EnemyBehaviour {
public:
    bool Use(EnemyElement& element, const EnemyProfile& profile, EnemyPatternContext& context) override;
    Routine DoTurn(Ref<EnemyElement> element, EnemyPatternContext context) override;

    int maxHitpoints = 0;   // above this it isn't hungry
    int maxDistance = 0;    // to its prey, in cells
    int healHitpoints = 0;  // per minion eaten

private:
    BOOST_DESCRIBE_CLASS(EatSmallMonstersBehaviour, (EnemyBehaviour),
                         (maxHitpoints, maxDistance, healHitpoints), (), ())
};

}  // namespace quib
