#pragma once

#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "engine/routines/Waits.h"

namespace quib {

/// Waits until the player has let go of the hero he is leading. Await it before you explain something.
inline auto UntilHeroReleased() {
    return While([] {
        const Battleground* battle = Battleground::Main();
        return battle && battle->Commander() && battle->Commander()->IsSteering();
    });
}

}  // namespace quib
