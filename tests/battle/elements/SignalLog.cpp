/*
 * Registers SignalLog as a component; its behaviour is in the header.
 */
#include "battle/elements/SignalLog.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(SignalLog)

}  // namespace quib
