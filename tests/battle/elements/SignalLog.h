/*
 * Adds one character to a public string for each signal it logs, so a test can compare kind,
 * number and order at once.
 */
#pragma once

#include <string>

#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// Logs the signals it receives: "+" and "-" for triggers, "x" for deaths.
class SignalLog : public DummyElement,
                  public ISignalRecipient<TriggerSignal>,
                  public ISignalRecipient<DeathSignal> {
public:
    // Initial signals leave no trace; on, off and a death read "+-x".
    void Receive(TriggerSignal& signal) override {
        if (!signal.initial) heard += signal.value ? '+' : '-';
    }
    void Receive(DeathSignal&) override { heard += 'x'; }
    using ISignalRecipient<TriggerSignal>::OnSenderConnected;
    using ISignalRecipient<DeathSignal>::OnSenderConnected;

    std::string heard;

private:
    BOOST_DESCRIBE_CLASS(SignalLog, (DummyElement), (), (), ())
};

}  // namespace quib
