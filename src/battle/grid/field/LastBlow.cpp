/*
 * Raises OnClaimed only if the driver grants the level end, otherwise returns false.
 */
#include "battle/grid/field/LastBlow.h"

#include "battle/grid/field/BattleDriver.h"
#include "engine/frame/Raise.h"

namespace quib {

bool LastBlow::Claim() const {
    if (!Battle().ClaimLevelEnd()) return false;
    Raise(OnClaimed, "OnClaimed");
    return true;
}

}  // namespace quib
