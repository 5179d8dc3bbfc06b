/*
 * Registers the component that connects a neighboring control to its loop.
 */
#include "ui/navigation/UINavigationLoopItemOverride.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UINavigationLoopItemOverride)

}  // namespace quib
