#pragma once

#include "battle/grid/elements/CellElement.h"
#include "battle/grid/elements/PushConfig.h"
#include "presentation/effects/Effect.h"

namespace quib {

/// A wall that throws back whatever is pushed into it.
class ArenaSpring : public CellElement {
public:
    PushConfig ReflectPush(MovingElement& pushed, CellElement& pusher, const PushConfig& push) override;

    int distance = 3;  // in cells
    Effect bounce;

private:
    BOOST_DESCRIBE_CLASS(ArenaSpring, (CellElement), (distance, bounce), (), ())
};

}  // namespace quib
