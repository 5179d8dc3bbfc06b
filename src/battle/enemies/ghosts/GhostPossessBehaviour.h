#pragma once

#include "battle/enemies/elements/EnemyBehaviour.h"

namespace quib {

/// In the light a ghost slips into a monster near it. Small ones have no room for it.
class GhostPossessBehaviour : public EnemyBehaviour {
public:
    bool Use(EnemyElement& element, const EnemyProfile& profile, EnemyPatternContext& context) override;
    Routine DoTurn(Ref<EnemyElement> element, EnemyPatternContext context) override;

    int maxDistance = 0;         // to the host, in cells
    float healthMultiplier = 1;  // for the hitpoints of the host

private:
    BOOST_DESCRIBE_CLASS(GhostPossessBehaviour, (EnemyBehaviour), (maxDistance, healthMultiplier), (), ())
};

}  // namespace quib
