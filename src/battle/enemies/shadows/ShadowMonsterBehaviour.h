#pragma once

#include "battle/enemies/elements/EnemyBehaviour.h"
#include "battle/grid/attacks/PushConfig.h"
#include "engine/fields/StoredDictionary.h"

namespace quib {

/// Joins the largest group of other monsters, and falls asleep there.
class ShadowMonsterBehaviour : public EnemyBehaviour {
public:
    bool Use(EnemyElement& element, const EnemyProfile& profile, EnemyPatternContext& context) override;
    Routine DoTurn(Ref<EnemyElement> element, EnemyPatternContext context) override;

    float groupingDistance = 0;  // in steps, between members of a group
    float minimumWeight = 0;     // of a group that it would join
    StoredDictionary<WeightClass, float> groupingWeights;
    int minDeactivationDistance = 0;  // from the heroes, to fall asleep without a group

private:
    struct Candidate {
        EnemyElement* enemy;
        float own;         // weight
        float around = 0;  // weight of the others near it
    };
    std::vector<Candidate> FindGroups(const EnemyElement& element) const;
    float GetClassWeight(WeightClass weightClass) const;

    BOOST_DESCRIBE_CLASS(ShadowMonsterBehaviour, (EnemyBehaviour),
                         (groupingDistance, minimumWeight, groupingWeights, minDeactivationDistance), (), ())
};

}  // namespace quib
