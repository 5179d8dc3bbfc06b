/*
 * Registers the component that ties an object to a battle level.
 */
#include "game/catalog/BattleLevelReference.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(BattleLevelReference)

}  // namespace quib
