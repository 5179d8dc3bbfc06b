#pragma once

#include "battle/enemies/bosses/SendPulse.h"
#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"

namespace quib {

/// Fires when the boss fight has reached a stage.
class InvisibleBossPhaseTrigger : public DummyElement, public ISignalSender<TriggerSignal>, public IHasNeeds {
public:
    /// Returns a routine that waits for the recipients' reactions, which have already started. Empty if there
    /// are none.
    Routine Trigger(bool value) {
        hasBeenTriggered = true;
        return SendPulse(*this, value);
    }
    bool MustTrigger(int currentPhase) const {
        return phase == currentPhase && !(triggerOnce && hasBeenTriggered);
    }

    void ReportNeeds(LevelNeeds& needs) const override;

    int phase = 2;             // counts from 1
    bool triggerOnce = false;  // otherwise after each hit that hurts the boss in that stage

private:
    bool hasBeenTriggered = false;

    BOOST_DESCRIBE_CLASS(InvisibleBossPhaseTrigger, (DummyElement), (phase, triggerOnce), (), ())
};

}  // namespace quib
