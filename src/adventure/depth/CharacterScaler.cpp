/*
 * Registers the component that holds the scale at one point.
 */
#include "adventure/depth/CharacterScaler.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(CharacterScaler)

}  // namespace quib
