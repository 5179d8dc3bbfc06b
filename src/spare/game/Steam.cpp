/*
 * Registers the placeholder component, whose behaviour is all in its header.
 */
#include "spare/game/Steam.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(Steam)

}  // namespace quib
