/*
 * Registers the component, whose behaviour comes from UIAboveHeadBuffIcon for StunBuff.
 */
#include "battle/hud/markers/UIMonsterStunned.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UIMonsterStunned)

}  // namespace quib
