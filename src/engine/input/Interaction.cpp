/*
 * Starts an action when its control is pressed, performs it once it has been held for the
 * duration, and cancels it on release, whether performed or not.
 */
#include "engine/input/Interaction.h"

#include "engine/data/Describe.h"

namespace engine {

REGISTER_VALUE(HoldInteraction, Interaction)

void HoldInteraction::Process(InteractionContext& context) {
    bool isHeld = context.IsActuated(pressPoint);
    if (context.Phase() == ActionPhase::Waiting) {
        if (!isHeld) return;
        context.Start();
        context.SetTimeout(duration);
    } else if (!isHeld) {
        context.Cancel();
    } else if (context.Phase() == ActionPhase::Started && context.IsTimedOut()) {
        // The phase is no longer Started afterwards, so holding on doesn't perform it again.
        context.Perform();
    }
}

}  // namespace engine
