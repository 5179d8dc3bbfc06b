/*
 * Holds signals back while the camera moves here, then sends them to its own recipients. If the
 * sender can't wait, the move takes a place in the battle's queue; if he can, it starts at once
 * and takes the queued signals along. Both ways run LookAndForward, which empties queuedSignals.
 */
#include "battle/elements/triggers/InvisibleCameraTrigger.h"

#include "battle/elements/LookAtElement.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(InvisibleCameraTrigger)

void InvisibleCameraTrigger::Receive(TriggerSignal& signal) {
    if (signal.initial || !MustLook()) return Signals::SendSignal(*this, signal);
    // The caller's signal may be gone after the delay. The copy also collects the coroutines that
    // the final recipients add.
    auto copy = std::make_shared<TriggerSignal>();
    copy->sender = signal.sender;
    copy->value = signal.value;
    copy->stateless = signal.stateless;
    copy->canWaitOnCoroutines = signal.canWaitOnCoroutines;
    if (!signal.canWaitOnCoroutines) return Queue(copy);
    queuedSignals.push_back(copy);
    // This move forwards the queued signals too, so the queued one would have nothing left to do.
    Battle().CancelQueuedCoroutine(std::exchange(queuedNumber, 0));
    signal.WaitOnCoroutine(Battleground::Current().Run()->Start(LookAndForward()));
}

void InvisibleCameraTrigger::Receive(DeathSignal& signal) {
    if (!MustLook()) return Signals::SendSignal(*this, signal);
    Queue(signal);
}

void InvisibleCameraTrigger::Queue(Signal signal) {
    queuedSignals.push_back(std::move(signal));
    // Only the first signal queues a move; the others join it.
    if (queuedSignals.size() == 1) queuedNumber = Battle().QueueCoroutine(LookAndForward());
}

Routine InvisibleCameraTrigger::LookAndForward() {
    queuedNumber = 0;
    if (!IsAlive()) co_return;
    Start(LookAtElement(this, {0, 0}, changeZoom ? endZoomOrthoSize : 0, moveDuration));
    co_await Wait::ForSeconds(signalForwardingDelay);
    // Taken after the delay, so signals that arrive during it still join this move.
    const auto signals = std::exchange(queuedSignals, {});
    hasBeenTriggeredOnce = true;
    for (const Signal& signal : signals) {
        if (const auto* trigger = std::get_if<std::shared_ptr<TriggerSignal>>(&signal)) {
            Signals::SendSignal(*this, **trigger);
        } else {
            DeathSignal death = std::get<DeathSignal>(signal);
            Signals::SendSignal(*this, death);
        }
    }
    // With 0.7 for all three settings, 0.7 seconds remain. A forwarding delay of 1.4 or more would
    // leave none.
    const float rest = moveDuration + waitAfterMove - signalForwardingDelay;
    if (rest > 0) co_await Wait::ForSeconds(rest);
    for (const Signal& signal : signals)  // the senders wait for the final recipients as well
        if (const auto* trigger = std::get_if<std::shared_ptr<TriggerSignal>>(&signal))
            co_await AwaitIfAny((*trigger)->SenderWaitCoroutine());
}

void InvisibleCameraTrigger::ReportNeeds(LevelNeeds& needs) const {
    needs.Sender<TriggerSignal, DeathSignal>(*this);
}

}  // namespace quib
