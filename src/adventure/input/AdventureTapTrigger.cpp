/*
 * Registers the component, which passes each tap to the subscribers of OnTap.
 */
#include "adventure/input/AdventureTapTrigger.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(AdventureTapTrigger)

}  // namespace quib
