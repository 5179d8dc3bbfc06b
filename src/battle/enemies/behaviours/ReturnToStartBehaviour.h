#pragma once

#include "battle/enemies/elements/EnemyBehaviour.h"

namespace quib {

/// Goes back to where it stood at first, and sleeps again there.
class ReturnToStartBehaviour : public EnemyBehaviour {
public:
    bool Use(EnemyElement& element, const EnemyProfile& profile, EnemyPatternContext& context) override;
    Routine DoTurn(Ref<EnemyElement> element, EnemyPatternContext context) override;

    int waitTurnsBeforeReturn = 0;  // in which it had nothing to do

private:
    BOOST_DESCRIBE_CLASS(ReturnToStartBehaviour, (EnemyBehaviour), (waitTurnsBeforeReturn), (), ())
};

}  // namespace quib
