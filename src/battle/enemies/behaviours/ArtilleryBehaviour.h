#pragma once

#include "battle/enemies/elements/EnemyBehaviour.h"

namespace quib {

/// Strikes near a hero from afar. It always wants the turn, so it comes last in a profile.
class ArtilleryBehaviour : public EnemyBehaviour {
public:
    bool Use(EnemyElement& element, const EnemyProfile& profile, EnemyPatternContext& context) override;

    int randomTargetOffset = 0;  // how far shots may miss; extends the range at which it aims, too

private:
    BOOST_DESCRIBE_CLASS(ArtilleryBehaviour, (EnemyBehaviour), (randomTargetOffset), (), ())
};

}  // namespace quib
