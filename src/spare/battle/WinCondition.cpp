/*
 * Registers the WinCondition component, which has no behaviour of its own.
 */
#include "spare/battle/WinCondition.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(WinCondition)

}  // namespace quib
