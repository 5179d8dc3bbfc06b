#pragma once

#include "battle/enemies/elements/EnemyBehaviour.h"

namespace quib {

/// Returns to its starting cell and falls asleep there.
class ReturnToStartBehaviour : public EnemyBehaviour {
public:
    bool Use(EnemyElement& element, const EnemyProfile& profile, EnemyPatternContext& context) override;
    Routine DoTurn(Ref<EnemyElement> element, EnemyPatternContext context) override;

    int waitTurnsBeforeReturn = 0;  // idle turns before it sets out

private:
    BOOST_DESCRIBE_CLASS(ReturnToStartBehaviour, (EnemyBehaviour), (waitTurnsBeforeReturn), (), ())
};

}  // namespace quib
