/*
 * Registers TargetMarkerId as a component; it holds data and no behaviour.
 */
#include "battle/elements/markers/TargetMarkerId.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(TargetMarkerId)

}  // namespace quib
