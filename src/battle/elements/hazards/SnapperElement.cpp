/*
 * Registers the snapper as a component; TrapElement supplies its behaviour.
 */
#include "battle/elements/hazards/SnapperElement.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(SnapperElement)

}  // namespace quib
