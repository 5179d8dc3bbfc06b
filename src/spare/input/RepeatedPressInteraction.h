#pragma once

#include "core/Engine.h"
#include "engine/input/Interaction.h"

namespace quib {

/// Performs its action again and again while the control is held, after a longer first wait.
class RepeatedPressInteraction : public Interaction {
public:
    float delay = 0.5f;  // seconds
    float rate = 0.1f;   // likewise, from one to the next
    float pressPoint = 0;

    void Process(InteractionContext& context) override;

private:
    BOOST_DESCRIBE_CLASS(RepeatedPressInteraction, (Interaction), (delay, rate, pressPoint), (), ())
};

}  // namespace quib
