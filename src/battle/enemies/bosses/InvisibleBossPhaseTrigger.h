#pragma once

#include "battle/enemies/bosses/SendPulse.h"
#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"

namespace quib {

/// Goes off when the fight against the boss has reached a stage.
class InvisibleBossPhaseTrigger : public DummyElement, public ISignalSender<TriggerSignal>, public IHasNeeds {
public:
    /// Answers with what those who are connected take their time for, or none. It is under way already.
    Routine Trigger(bool value) {
        hasBeenTriggered = true;
        return SendPulse(*this, value);
    }
    bool MustTrigger(int currentPhase) const {
        return phase == currentPhase && !(triggerOnce && hasBeenTriggered);
    }

    void TellNeeds(LevelNeeds& needs) const override;

    int phase = 2;             // from 1
    bool triggerOnce = false;  // and not after each turn of that stage in which the boss was hurt

private:
    bool hasBeenTriggered = false;

    BOOST_DESCRIBE_CLASS(InvisibleBossPhaseTrigger, (DummyElement), (phase, triggerOnce), (), ())
};

}  // namespace quib
