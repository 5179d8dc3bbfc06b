#pragma once

#include "battle/grid/Blocking.h"
#include "core/math/Range.h"
#include "presentation/effects/SpecialEffect.h"

namespace quib {

/// Both heroes dart around near their cells, too fast for anybody to know where they are. On the grid they
/// stay in their cells.
class OrrinComboAttackEffect : public SpecialEffect {
public:
    float Duration() const override { return duration; }
    Routine Perform(EffectTarget target) override;

    float duration = 0;       // seconds until they return
    float movementSpeed = 0;  // in units per second
    Range movementOffset;     // in cells, in either direction
    Range stopTime;           // seconds, after each arrival
    Blocking movementBlocking = Blocking::MassiveAttack;

private:
    BOOST_DESCRIBE_CLASS(OrrinComboAttackEffect, (SpecialEffect),
                         (duration, movementSpeed, movementOffset, stopTime, movementBlocking), (), ())
};

}  // namespace quib
