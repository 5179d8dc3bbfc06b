#pragma once

#include "battle/enemies/elements/EnemyBehaviour.h"
#include "battle/grid/modules/AnimationEffect.h"

namespace quib {

/// Calls reinforcements each time its hitpoints drop to the threshold of another phase.
class SpawnBehaviour : public EnemyBehaviour {
public:
    bool Use(EnemyElement& element, const EnemyProfile& profile, EnemyPatternContext& context) override;
    Routine DoTurn(Ref<EnemyElement> element, EnemyPatternContext context) override;

    struct Phase {
        float maxHitpoints = 0;                   // share of its hitpoints, 0 to 1; the lowest reached counts
        std::vector<Ref<Tracked>> spawnElements;  // templates or groups

        BOOST_DESCRIBE_CLASS(Phase, (), (maxHitpoints, spawnElements), (), ())
    };
    std::vector<Phase> phases;
    int spawnDistance = 1;  // in cells
    AnimationEffect spawnEffect;
    float randomSpawnDelay = 0;  // in seconds, at most

private:
    const Phase* NextPhase(EnemyElement& element) const;
    Routine Spawn(Ref<EnemyElement> element, Ref<Tracked> templateOrGroup) const;
    void SpawnNear(EnemyElement& element, Tracked* templateOrGroup) const;

    BOOST_DESCRIBE_CLASS(SpawnBehaviour, (EnemyBehaviour),
                         (phases, spawnDistance, spawnEffect, randomSpawnDelay), (), ())
};

}  // namespace quib
