#include "battle/hud/markers/UIMonsterExclamation.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UIMonsterExclamation)

}  // namespace quib
