/*
 * Registers DropModule as a component; the class holds only data.
 */
#include "battle/grid/hitpoints/DropModule.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(DropModule)

}  // namespace quib
