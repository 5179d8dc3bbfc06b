#pragma once

#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// Tells those who are connected that something about the boss has happened. Answers with what they take
/// their time for, or none. That is under way already.
Routine SendPulse(ISignalSender<TriggerSignal>& sender, bool value);
/// The same from a sender that has a state: it is on now.
Routine SendOn(ISignalSender<TriggerSignal>& sender);

}  // namespace quib
