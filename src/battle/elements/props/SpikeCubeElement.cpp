/*
 * Registers the spike cube component, whose behaviour stands in its header.
 */
#include "battle/elements/props/SpikeCubeElement.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(SpikeCubeElement)

}  // namespace quib
