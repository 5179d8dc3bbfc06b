/*
 * Registers the component CheatMenuManager, whose one method is defined inline.
 */
#include "workshop/cheats/CheatMenuManager.h"

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(CheatMenuManager)

}  // namespace quib
