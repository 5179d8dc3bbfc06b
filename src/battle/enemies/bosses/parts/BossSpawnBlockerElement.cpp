/*
 * Registers the spawn blocker, whose rule on traversing cost is inline.
 */
#include "battle/enemies/bosses/parts/BossSpawnBlockerElement.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(BossSpawnBlockerElement)

}  // namespace quib
