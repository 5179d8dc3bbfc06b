/*
 * Sends one stateless signal and returns what its recipients want waited for.
 */
#include "battle/enemies/bosses/signals/SendPulse.h"

#include "battle/grid/elements/CellElement.h"

namespace quib {

Routine SendPulse(ISignalSender<TriggerSignal>& sender, bool value) {
    TriggerSignal signal{{.sender = dynamic_cast<CellElement*>(&sender)}, value};
    signal.stateless = true;
    signal.canWaitOnCoroutines = true;
    Signals::SendSignal(sender, signal);
    // Asked for after sending, as recipients add their coroutines on delivery.
    return signal.SenderWaitCoroutine();
}

}  // namespace quib
