/*
 * Registers a component that only holds a list.
 */
#include "adventure/decor/SpaceShipCharacterManager.h"

#include "engine/data/Describe.h"
#include "game/save/ProgressionObject.h"

namespace quib {

REGISTER_COMPONENT(SpaceShipCharacterManager)

}  // namespace quib
