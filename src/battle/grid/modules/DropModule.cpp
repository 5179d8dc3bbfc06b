/*
 * Registers DropModule, a component that holds data and no logic.
 */
#include "battle/grid/modules/DropModule.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(DropModule)

}  // namespace quib
