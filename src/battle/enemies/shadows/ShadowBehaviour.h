/*
 * Declares a behaviour that consists of movement alone: Use plans the path, and DoTurn has nothing
 * to add.
 */
#pragma once

#include "battle/enemies/elements/EnemyBehaviour.h"

namespace quib {

/// Keeps a shadow beside its owner.
class ShadowBehaviour : public EnemyBehaviour {
public:
    bool Use(EnemyElement& element, const EnemyProfile& profile, EnemyPatternContext& context) override;
    Routine DoTurn(Ref<EnemyElement>, EnemyPatternContext) override { return {}; }

private:
    BOOST_DESCRIBE_CLASS(ShadowBehaviour, (EnemyBehaviour), (), (), ())
};

}  // namespace quib
