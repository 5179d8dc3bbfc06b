#pragma once

#include "battle/grid/Blocking.h"
#include "core/math/Range.h"
#include "presentation/effects/SpecialEffect.h"

namespace quib {

/// Both heroes dart about around their cells, too quick for anybody to know where they are. That is only
/// seen: on the grid they stay where they were.
class OrrinComboAttackEffect : public SpecialEffect {
public:
    float Duration() const override { return duration; }
    Routine Perform(EffectTarget target) override;

    float duration = 0;       // seconds until they turn back
    float movementSpeed = 0;  // in units per second
    Range movementOffset;     // in cells, to either side
    Range stopTime;           // seconds, each time they arrive
    Blocking movementBlocking = Blocking::MassiveAttack;

private:
    BOOST_DESCRIBE_CLASS(OrrinComboAttackEffect, (SpecialEffect),
                         (duration, movementSpeed, movementOffset, stopTime, movementBlocking), (), ())
};

}  // namespace quib
