#pragma once

#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// Tells those who are connected that something about the boss has happened. Answers with what they take
/// their time for, or none. That is under way already.
Routine SendPulse(ISignalSender<TriggerSignal>& sender, bool value);

}  // namespace quib
