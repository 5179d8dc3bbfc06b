/*
 * Sends a trigger signal on a sender's behalf and returns the routine that waits on it; both
 * public functions go through one helper and differ in the value and the stateless flag.
 */
#include "battle/enemies/bosses/SendPulse.h"

#include "battle/grid/field/CellElement.h"

namespace quib {

static Routine Send(ISignalSender<TriggerSignal>& sender, bool value, bool stateless) {
    TriggerSignal signal{{.sender = dynamic_cast<CellElement*>(&sender)}, value};
    signal.stateless = stateless;
    signal.canWaitOnCoroutines = true;
    Signals::SendSignal(sender, signal);
    return signal.SenderWaitCoroutine();
}

Routine SendPulse(ISignalSender<TriggerSignal>& sender, bool value) {
    return Send(sender, value, true);
}

Routine SendOn(ISignalSender<TriggerSignal>& sender) {
    return Send(sender, true, false);
}

}  // namespace quib
