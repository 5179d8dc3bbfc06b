/*
 * Registers BossDamageOnlyElement as a component; its behaviour is inline in the header.
 */
#include "battle/enemies/bosses/parts/BossDamageOnlyElement.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(BossDamageOnlyElement)

}  // namespace quib
