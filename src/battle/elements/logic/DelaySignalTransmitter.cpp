/*
 * Sends a copy of each trigger in its own name, at once or after the delay, and lets the original
 * signal wait for the reactions to the copy.
 */
#include "battle/elements/logic/DelaySignalTransmitter.h"

#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(DelaySignalTransmitter)

void DelaySignalTransmitter::Receive(TriggerSignal& signal) {
    // Shared, because DelaySignal still needs the copy long after Receive has returned.
    auto copy = std::make_shared<TriggerSignal>();
    copy->sender = this;
    copy->value = signal.value;
    copy->stateless = signal.stateless;
    copy->initial = signal.initial;
    copy->canWaitOnCoroutines = signal.canWaitOnCoroutines;
    // Initial values skip the delay, as does everything when the delay is 0 or less.
    if (!signal.initial && delayBeforeSend > 0) {
        signal.WaitOnCoroutine(Start(DelaySignal(copy)));
        return;
    }
    Signals::SendSignal(*this, *copy);
    if (Routine reactions = copy->SenderWaitCoroutine()) signal.WaitOnCoroutine(Start(std::move(reactions)));
}

Routine DelaySignalTransmitter::DelaySignal(std::shared_ptr<TriggerSignal> signal) {
    co_await Wait::ForSeconds(delayBeforeSend);
    Signals::SendSignal(*this, *signal);
    co_await AwaitIfAny(signal->SenderWaitCoroutine());
}

void DelaySignalTransmitter::ReportNeeds(LevelNeeds& needs) const {
    needs.Sender<TriggerSignal>(*this);
    needs.Recipient<TriggerSignal>(*this);
}

}  // namespace quib
