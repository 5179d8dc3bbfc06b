#pragma once

#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "engine/routines/Waits.h"

namespace quib {

/// Who wants to explain something waits for it until the player has put down the hero that he leads, or has
/// walked him to where he wants him.
inline auto HandsFree() {
    return While([] {
        const Battleground* battle = Battleground::Main();
        return battle && battle->Commander() && battle->Commander()->IsLeading();
    });
}

}  // namespace quib
