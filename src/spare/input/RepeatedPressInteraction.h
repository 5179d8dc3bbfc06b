#pragma once

#include "core/Engine.h"
#include "engine/input/Interaction.h"

namespace quib {

/// Performs its action repeatedly while the control is held, after a longer initial delay.
class RepeatedPressInteraction : public Interaction {
public:
    float delay = 0.5f;  // seconds
    float rate = 0.1f;   // seconds between two repetitions
    float pressPoint = 0;

    void Process(InteractionContext& context) override;

private:
    BOOST_DESCRIBE_CLASS(RepeatedPressInteraction, (Interaction), (delay, rate, pressPoint), (), ())
};

}  // namespace quib
