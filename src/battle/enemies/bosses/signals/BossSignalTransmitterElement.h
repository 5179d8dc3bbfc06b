#pragma once

#include "battle/enemies/bosses/SendPulse.h"
#include "battle/grid/elements/DummyElement.h"

namespace quib {

/// Connects the switches of a level with its boss, in both directions.
class BossSignalTransmitterElement : public DummyElement,
                                     public ISignalRecipient<TriggerSignal>,
                                     public ISignalSender<TriggerSignal> {
public:
    /// Goes to BossElement::ReceiveTrigger. The sender can wait for his reaction.
    void Receive(TriggerSignal& signal) override;
    /// Called by the boss. Returns a routine that waits for the recipients' reactions, which have already
    /// started. Empty if there are none.
    Routine Trigger(bool value) { return SendPulse(*this, value); }

    int bossPhase = 1;  // the stage in which he uses this one

private:
    BOOST_DESCRIBE_CLASS(BossSignalTransmitterElement, (DummyElement), (bossPhase), (), ())
};

}  // namespace quib
