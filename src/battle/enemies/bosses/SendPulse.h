#pragma once

#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// Tells the recipients that something happened to the boss. Returns a routine that waits for their
/// reactions, which have already started. Empty if there are none.
Routine SendPulse(ISignalSender<TriggerSignal>& sender, bool value);
/// The same for a sender with a state, which is now on.
Routine SendOn(ISignalSender<TriggerSignal>& sender);

}  // namespace quib
