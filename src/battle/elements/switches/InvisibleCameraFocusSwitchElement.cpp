/*
 * Moves the camera to a switch and sends its signal, either at once or between two waits. The
 * switch value changes only in Flip, so during the first wait inProgress is what keeps a second
 * trigger out.
 */
#include "battle/elements/switches/InvisibleCameraFocusSwitchElement.h"

#include "battle/elements/LookAtElement.h"
#include "battle/grid/field/GridBattle.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"

namespace quib {

REGISTER_COMPONENT(InvisibleCameraFocusSwitchElement)

/// Its consequences can't be waited for.
InvisibleSwitchElement::SentSignal InvisibleCameraFocusSwitchElement::Trigger(bool newValue, bool initial,
                                                                              bool) {
    if (initial || newValue == switchValue) return nullptr;
    if (inProgress) {
        LogInfo("Camera Focus on this switch was already in progress.");
    } else if (delayBeforeTriggerSecond > 0) {
        Start(LookAndFlip(newValue));
    } else {
        Start(LookAtElement(this, {0, 0}, 0, moveDuration));
        Flip(newValue);
        if (triggerOnce) DestroySwitches();
    }
    return nullptr;
}

Routine InvisibleCameraFocusSwitchElement::LookAndFlip(bool newValue) {
    // Lives as long as the routine, so the battle has an event in progress through both waits.
    const GridBattle::EventInProgress looking(Battle());
    inProgress = true;
    Start(LookAtElement(this, {0, 0}, 0, moveDuration));
    co_await Wait::ForSeconds(delayBeforeTriggerSecond);
    Flip(newValue);
    co_await Wait::ForSeconds(delayAfterTriggerSecond);
    // Cleared before DestroySwitches, which comes last as it may end this element.
    inProgress = false;
    if (triggerOnce) DestroySwitches();
}

void InvisibleCameraFocusSwitchElement::Flip(bool newValue) {
    // Both values are set before sending, so that they already agree when recipients react.
    delayedValue = switchValue = newValue;
    TriggerSignal signal;
    SendValue(signal);
}

}  // namespace quib
