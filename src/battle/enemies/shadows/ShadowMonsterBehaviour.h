#pragma once

#include "battle/enemies/elements/EnemyBehaviour.h"
#include "battle/grid/attacks/PushConfig.h"
#include "core/data/StoredDictionary.h"

namespace quib {

/// Goes to where most others stand together, and falls asleep there.
class ShadowMonsterBehaviour : public EnemyBehaviour {
public:
    bool Use(EnemyElement& element, const EnemyProfile& profile, EnemyPatternContext& context) override;
    Routine DoTurn(Ref<EnemyElement> element, EnemyPatternContext context) override;

    float groupingDistance = 0;  // in steps, for those who stand together
    float minimumWeight = 0;     // of all around somebody, for it to go there
    StoredDictionary<WeightClass, float> groupingWeights;
    int minDeactivationDistance = 0;  // to the heroes; then it also sleeps if there is no group

private:
    struct Candidate {
        EnemyElement* enemy;
        float own;         // weight
        float around = 0;  // those of the others near it
    };
    std::vector<Candidate> FindGroups(const EnemyElement& element) const;
    float WeightOf(const EnemyElement& enemy) const;

    BOOST_DESCRIBE_CLASS(ShadowMonsterBehaviour, (EnemyBehaviour),
                         (groupingDistance, minimumWeight, groupingWeights, minDeactivationDistance), (), ())
};

}  // namespace quib
