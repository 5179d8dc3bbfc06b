/*
 * Registers five kinds of signals; TriggerSignal needs its own header, since GridSignal.h doesn't
 * define it.
 */
#include "battle/grid/signals/GridSignal.h"

#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

REGISTER_SIGNAL(TriggerSignal)
REGISTER_SIGNAL(ObjectiveSignal)
REGISTER_SIGNAL(ObjectiveEffectSignal)
REGISTER_SIGNAL(DestinationSignal)
REGISTER_SIGNAL(EnableSwitchSignal)

}  // namespace quib
