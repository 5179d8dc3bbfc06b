#pragma once

#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// Passes triggers on after a delay. Senders that wait for the consequences wait for the delay, too.
class DelaySignalTransmitter : public DummyElement,
                               public ISignalRecipient<TriggerSignal>,
                               public ISignalSender<TriggerSignal>,
                               public IHasNeeds {
public:
    void Receive(TriggerSignal& signal) override;
    void ReportNeeds(LevelNeeds& needs) const override;

    float delayBeforeSend = 0.5f;  // seconds

private:
    Routine DelaySignal(std::shared_ptr<TriggerSignal> signal);

    BOOST_DESCRIBE_CLASS(DelaySignalTransmitter, (DummyElement), (delayBeforeSend), (), ())
};

}  // namespace quib
