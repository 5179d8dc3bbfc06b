#pragma once

#include "battle/elements/switches/InvisibleSwitchElement.h"

namespace quib {

/// Moves the camera here before it changes its value, and keeps it there a little longer. The traps wait for
/// that.
class InvisibleCameraFocusSwitchElement : public InvisibleSwitchElement {
public:
    // In seconds.
    float delayBeforeTriggerSecond = 0.7f;  // after the camera starts to move; 0: at once
    float moveDuration = 0.7f;
    float delayAfterTriggerSecond = 0.7f;

protected:
    SentSignal Trigger(bool newValue, bool initial, bool canWaitOnCoroutines) override;

private:
    Routine LookAndFlip(bool newValue);
    void Flip(bool newValue);

    bool inProgress = false;

    BOOST_DESCRIBE_CLASS(InvisibleCameraFocusSwitchElement, (InvisibleSwitchElement),
                         (delayBeforeTriggerSecond, moveDuration, delayAfterTriggerSecond), (), ())
};

}  // namespace quib
