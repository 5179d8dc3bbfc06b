#pragma once

#include "battle/enemies/elements/EnemyBehaviour.h"

namespace quib {

/// Runs to the nearest hole that has run dry, and dies beside it. What it leaves there is up to its
/// SpawnOnDeathModule, as with any other death.
class GooSpawnerBehaviour : public EnemyBehaviour {
public:
    bool Use(EnemyElement& element, const EnemyProfile& profile, EnemyPatternContext& context) override;
    Routine DoTurn(Ref<EnemyElement> element, EnemyPatternContext context) override;

    int maxDistance = 0;  // in cells

private:
    BOOST_DESCRIBE_CLASS(GooSpawnerBehaviour, (EnemyBehaviour), (maxDistance), (), ())
};

}  // namespace quib
