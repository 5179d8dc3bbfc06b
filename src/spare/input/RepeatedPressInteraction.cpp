/*
 * Turns a held control into a series of performs, using the phase and the timeout kept in the
 * context.
 */
#include "spare/input/RepeatedPressInteraction.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_VALUE(RepeatedPressInteraction, Interaction)

void RepeatedPressInteraction::Process(InteractionContext& context) {
    const bool isHeld = context.IsActuated(pressPoint);
    if (context.Phase() == ActionPhase::Waiting) {
        if (!isHeld) return;
        context.Start();
        context.Perform();
        context.SetTimeout(delay);
    } else if (!isHeld) {
        context.Cancel();
    } else if (context.IsTimedOut()) {
        // With the default times, a held control performs at about 0, 0.5, 0.6 and 0.7 seconds.
        context.Perform();
        context.SetTimeout(rate);
    }
}

}  // namespace quib
