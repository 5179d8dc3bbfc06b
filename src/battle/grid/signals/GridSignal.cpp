#include "battle/grid/signals/GridSignal.h"

#include "battle/grid/signals/TriggerSignal.h"
#include "battle/grid/signals/WinReceiver.h"

namespace quib {

static Tracked* Winner() {
    return &WinReceiver::Current();
}

REGISTER_LEVEL_SIGNAL(DeathSignal, &Winner)
REGISTER_SIGNAL(TriggerSignal)
REGISTER_SIGNAL(ObjectiveSignal)
REGISTER_SIGNAL(ObjectiveEffectSignal)
REGISTER_SIGNAL(DestinationSignal)
REGISTER_SIGNAL(EnableSwitchSignal)

}  // namespace quib
