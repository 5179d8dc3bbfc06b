#pragma once

#include "battle/enemies/bosses/signals/SendPulse.h"
#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"

namespace quib {

/// Goes off when the fight against the boss has reached a stage.
class InvisibleBossPhaseTrigger : public DummyElement, public ISignalSender<TriggerSignal>, public IHasNeeds {
public:
    /// Answers with what those who are connected take their time for, or none. It is under way already.
    Routine Trigger(bool value) { return SendPulse(*this, value); }

    void TellNeeds(LevelNeeds& needs) const override;

    int phase = 2;  // from 1

private:
    BOOST_DESCRIBE_CLASS(InvisibleBossPhaseTrigger, (DummyElement), (phase), (), ())
};

}  // namespace quib
