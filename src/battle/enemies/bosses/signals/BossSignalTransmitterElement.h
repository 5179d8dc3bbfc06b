#pragma once

#include "battle/enemies/bosses/SendPulse.h"
#include "battle/grid/elements/DummyElement.h"

namespace quib {

/// Between the switches of a level and its boss: he hears through it, and answers through it.
class BossSignalTransmitterElement : public DummyElement,
                                     public ISignalRecipient<TriggerSignal>,
                                     public ISignalSender<TriggerSignal> {
public:
    /// For BossElement::ReceiveTrigger. The sender can wait for what comes of it.
    void Receive(TriggerSignal& signal) override;
    /// For the boss. Answers with what those who are connected take their time for, or none. It is under way
    /// already.
    Routine Trigger(bool value) { return SendPulse(*this, value); }

    int bossPhase = 1;  // in which he uses this one

private:
    BOOST_DESCRIBE_CLASS(BossSignalTransmitterElement, (DummyElement), (bossPhase), (), ())
};

}  // namespace quib
