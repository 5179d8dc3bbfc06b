#pragma once

#include "battle/enemies/elements/EnemyElement.h"
#include "battle/grid/attacks/PushConfig.h"

namespace quib {

/// Throws back whatever is pushed into its face.
class PushBackEnemyElement : public EnemyElement {
public:
    PushConfig ReflectPush(MovingElement& pushed, CellElement& pusher, const PushConfig& push) override;

    std::vector<PushConfig> pushBack;  // one for each weight that it can throw
    bool onlyFromPlayer = true;
    AnimationPair pushBackAnimation;

private:
    BOOST_DESCRIBE_CLASS(PushBackEnemyElement, (EnemyElement), (pushBack, onlyFromPlayer, pushBackAnimation),
                         (), ())
};

}  // namespace quib
