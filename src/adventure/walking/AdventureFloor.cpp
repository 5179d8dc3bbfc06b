/*
 * Registers the component that marks a collider's type of floor.
 */
#include "adventure/walking/AdventureFloor.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(AdventureFloor)

}  // namespace quib
