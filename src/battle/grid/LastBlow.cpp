/*
 * Raises OnClaimed only if the battle grants the level end; otherwise it just returns false.
 */
#include "battle/grid/LastBlow.h"

#include "battle/grid/BattleDriver.h"
#include "engine/events/Raise.h"

namespace quib {

bool LastBlow::Claim() const {
    if (!Battle().ClaimLevelEnd()) return false;
    Raise(OnClaimed, "OnClaimed");
    return true;
}

}  // namespace quib
