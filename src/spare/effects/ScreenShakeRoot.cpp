/*
 * Registers two components that have no behaviour of their own.
 */
#include "spare/effects/ScreenShakeRoot.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(ScreenShakeRoot)
REGISTER_COMPONENT(UICameraShakeRoot)

}  // namespace quib
