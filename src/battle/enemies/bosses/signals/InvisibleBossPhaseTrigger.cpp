/*
 * Registers the phase trigger, which sends its pulse through SendPulse.
 */
#include "battle/enemies/bosses/signals/InvisibleBossPhaseTrigger.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(InvisibleBossPhaseTrigger)

}  // namespace quib
